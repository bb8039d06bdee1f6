/*
 * Follows a pause from PauseManager to those who hear of it: static events, registered listeners,
 * behaviours and waiting routines. The test class is a listener itself and writes each call into a
 * log together with the flag at that moment, so the logs prove the order of the steps as well as
 * the calls.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Frame;
using Roded.Patterns.States;
using Roded.Pausing;

namespace Roded.Tests.Pausing;

public sealed class PauseManagerTests : RodedTest, IPausable
{
    private readonly List<string> _log = [];

    void IPausable.OnPause() => Note("listener pauses");

    void IPausable.OnResume() => Note("listener resumes");

    [Fact]
    public void A_pause_is_a_flag_told_from_outside_in_and_back()
    {
        var manager = PauseManager.Instance;
        PauseManager.Paused += () => Note("paused");
        PauseManager.Resumed += () => Note("resumed");
        var listener = new PausableComponent(this);
        manager.Pause();
        Assert.True(Context.IsPaused && GamePause.IsPaused && listener.IsPaused);
        manager.Pause();
        manager.Resume();
        manager.Resume();
        // The flag tells the order. Paused is raised before it is set and listeners hear after; on
        // the way back listeners hear while it is still set, and Resumed comes once it has fallen.
        // The second Pause and the second Resume add nothing.
        Assert.Equal(["paused False", "listener pauses True", "listener resumes True", "resumed False"], _log);
        Assert.False(Context.IsPaused || GamePause.IsPaused || listener.IsPaused);

        _log.Clear();
        manager.Pause();
        listener.Unregister();
        // Clearing during a pause must also end the pause, or the game would stay halted with no
        // manager left to resume it.
        manager.Clear();
        Assert.False(PauseManager.Instance.IsPaused || Context.IsPaused);
        Assert.Throws<ArgumentException>(() => new PausableComponent("no listener"));
    }

    [Fact]
    public void A_pause_ends_whoever_breaks_in_it()
    {
        // The broken listener registers first, so its exceptions come before the good listener's
        // turn. Neither they nor the one from the event may stop the round or keep the flag set.
        _ = new PausableComponent(new Broken());
        _ = new PausableComponent(this);
        PauseManager.Paused += static () => throw new InvalidOperationException();
        PauseManager.Instance.Pause();
        PauseManager.Instance.Resume();
        Assert.Equal(["listener pauses True", "listener resumes True"], _log);
        Assert.False(GamePause.IsPaused);
    }

    [Fact]
    public void A_component_hears_of_it_once_while_it_is_enabled()
    {
        var component = Make<Toy>();
        component.ComponentEnabled = false;
        PauseManager.Instance.Pause();
        // Enabled in the middle of a pause, the component is not told of it afterwards; the first
        // it hears is the resume. Once its object is destroyed it hears nothing more, so the last
        // resume is missing from the log.
        component.ComponentEnabled = true;
        PauseManager.Instance.Resume();
        PauseManager.Instance.Pause();
        Destroy(component.SceneObject);
        Frames(1);
        PauseManager.Instance.Resume();
        Assert.Equal(["resumed", "paused"], component.Log);
    }

    [Fact]
    public void Routines_wait_for_the_end_of_a_pause()
    {
        Make<Toy>().StartRoutine(Steps());
        // A wait with no manager around must let the routine pass and must not create a manager
        // just to ask it.
        Assert.True(PauseManager.IsInstanceNull);
        PauseManager.Instance.Pause();
        // The routine meets its second wait during the pause and stays there for all five frames.
        // One frame after the resume is enough for it to go on.
        Frames(5);
        Assert.Equal(["one"], _log);
        PauseManager.Instance.Resume();
        Frames(1);
        Assert.Equal(["one", "two"], _log);
    }

    private sealed class Broken : IPausable
    {
        public void OnPause() => throw new InvalidOperationException();

        public void OnResume() => throw new InvalidOperationException();
    }

    private IEnumerator Steps()
    {
        yield return new WaitIfPaused();
        _log.Add("one");
        yield return null;
        yield return new WaitIfPaused(waitForEndOfFrame: true);
        _log.Add("two");
    }

    /// <summary>
    /// Reads the flag at the time of the call, which is what makes the order of flag and call
    /// visible in the log.
    /// </summary>
    private void Note(string what) => _log.Add($"{what} {PauseManager.Instance.IsPaused}");

    private sealed class Toy : PausableBehaviour
    {
        public List<string> Log { get; } = [];

        protected override void OnPaused() => Log.Add("paused");

        protected override void OnResumed() => Log.Add("resumed");
    }
}
