using System.Collections.Generic;
using Engine.Objects;
using Roded.Patterns.States;

namespace Roded.Tests.Patterns;

public sealed class ContextTests : RodedTest
{
    private readonly SceneObject _thing;
    private readonly Context _context;

    public ContextTests()
    {
        _thing = new SceneObject("Camera", active: false);
        _context = _thing.AddComponent<Context>();
    }

    public override void Dispose()
    {
        Context.IsPaused = false;
        base.Dispose();
    }

    [Fact]
    public void A_finished_state_hands_over_in_the_next_frame()
    {
        var (drag, follow) = (Add("drag"), Add("follow"));
        _context.States.Insert(0, null);
        _context.States.Add(Add("drag"));
        _thing.SetActive(true);
        Assert.Equal([drag, follow], _context.States.GetRange(0, 2));

        var ends = 0;
        drag.OnStateDone = () => ends++;
        _context.SetCurrentState("drag");
        Frames(1);
        (drag.NextStateID, drag.IsDone) = ("follow", true);
        Context.IsPaused = true;
        Frames(1);
        Assert.Same(drag, _context.CurrentState);
        Context.IsPaused = false;
        Frames(1);

        Assert.Equal(["begin", "update", "late", "end"], drag.Log);
        Assert.Equal(["begin", "update", "late"], follow.Log);
        Assert.Equal("drag", _context.PreviousStateId);
        _context.SetCurrentState("drag");
        _context.SetCurrentState("nowhere");
        Frames(1);
        Assert.Null(_context.CurrentState);
        Assert.Equal(1, ends);
    }

    private Recorded Add(string id)
    {
        var state = _thing.AddComponent<Recorded>();
        state.StateId = id;
        _context.States.Add(state);
        return state;
    }

    private sealed class Recorded : State
    {
        public List<string> Log { get; } = [];

        public override void OnBegin()
        {
            base.OnBegin();
            Log.Add("begin");
        }

        public override void OnEnd()
        {
            base.OnEnd();
            Log.Add("end");
        }

        public override void UpdateState() => Log.Add("update");

        public override void LateUpdateState() => Log.Add("late");
    }
}
