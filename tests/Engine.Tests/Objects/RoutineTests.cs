/*
 * Checks how routines, iterators started on a component, move on with the frames, wait for one
 * another and end. Host gives them an object to run on and can run one action inside its frame
 * hook. The iterators note their progress in _steps, which belongs to the test object, so each
 * test starts with an empty list. Tests then compare it after a set number of Frames.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Tests.Objects;

public sealed class RoutineTests : EngineTest
{
    private sealed class Host : SceneComponent
    {
        public Action? InFrame;

        protected internal override void OnFrame()
        {
            InFrame?.Invoke();
            // The action runs for one frame only. It is cleared after the call, so an action that
            // sets InFrame anew would lose the new one.
            InFrame = null;
        }
    }

    private readonly List<string> _steps = [];

    [Fact]
    public void It_runs_to_its_first_wait_at_once_then_step_by_step()
    {
        var host = Make<Host>();
        IEnumerator Inner()
        {
            _steps.Add("inner");
            yield return null;
        }
        IEnumerator Steps()
        {
            _steps.Add("start");
            yield return new WaitSeconds(0.05f);
            _steps.Add("waited");
            yield return Inner();
            _steps.Add("end");
        }
        var routine = host.StartRoutine(Steps());
        Assert.Equal(["start"], _steps);
        Frames(2);
        Assert.Equal(["start"], _steps);
        Frames(1);
        // Inner starts in the same frame in which the wait ends. The next frame finishes Inner and
        // also carries Steps to its end, with no frame lost between them.
        Assert.Equal(["start", "waited", "inner"], _steps);
        Frames(1);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void It_takes_one_step_a_frame_also_when_the_frame_started_it_and_none_once_its_object_is_missing()
    {
        var host = Make<Host>();
        IEnumerator Count()
        {
            while (true)
            {
                _steps.Add("step");
                yield return null;
            }
        }
        host.InFrame = () => host.StartRoutine(Count());
        Frames(1);
        // Starting the routine already took this frame's step, so the engine must not step it
        // again later in the same frame.
        Assert.Single(_steps);
        Frames(1);
        Assert.Equal(2, _steps.Count);
        // The object is missing as soon as Destroy is called, so the step due in that very frame
        // is dropped too and the count stays at 2.
        host.InFrame = () => Destroy(host.SceneObject);
        Frames(2);
        Assert.Equal(2, _steps.Count);
    }

    [Fact]
    public void It_ends_with_its_object_and_releases_who_waits_for_it()
    {
        Host host = Make<Host>("A"), other = Make<Host>("B");
        IEnumerator Forever()
        {
            while (true)
            {
                yield return null;
            }
        }
        IEnumerator Wait(Routine routine)
        {
            yield return routine;
            _steps.Add("released");
        }
        other.StartRoutine(Wait(host.StartRoutine(Forever())));
        Frames(3);
        Assert.Empty(_steps);
        host.SceneObject.SetActive(false);
        // Switching the host off ended Forever, and its waiter goes on in the next frame. A
        // routine started on the inactive host is done from the outset.
        Frames(1);
        Assert.Equal(["released"], _steps);
        Assert.True(host.StartRoutine(Forever()).IsDone);
    }

    [Fact]
    public void It_closes_what_it_held_open_when_it_is_stopped()
    {
        var host = Make<Host>();
        IEnumerator Hold()
        {
            try
            {
                yield return Inner();
            }
            finally
            {
                _steps.Add("outer closed");
                // A routine that is started now runs like any other.
                host.StartRoutine(Count());
            }
        }
        IEnumerator Inner()
        {
            try
            {
                yield return new WaitSeconds(100);
            }
            finally
            {
                _steps.Add("inner closed");
            }
        }
        IEnumerator Count()
        {
            yield return null;
            _steps.Add("next frame");
        }
        // An iterator left halfway runs its finally blocks when it is disposed, so Stop has to
        // dispose both, Inner first because Hold is waiting on it. Without that, neither "closed"
        // line would appear.
        host.StartRoutine(Hold()).Stop();
        Frames(2);
        Assert.Equal(["inner closed", "outer closed", "next frame"], _steps);
        Assert.Empty(Complaints);
    }
}
