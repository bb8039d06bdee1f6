using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Engine.Tests.Frame;

public sealed class FrameLoopTests : EngineTest
{
    private readonly List<string> _calls = [];

    private sealed class Adder : SceneComponent
    {
        public System.Action? Call;

        protected internal override void OnFrame() => Call?.Invoke();
    }

    private static void Change(System.Func<IReadOnlyList<FrameStep>, IEnumerable<FrameStep>> change)
    {
        var root = FrameLoop.Current;
        FrameLoop.Current = root.With([.. root.Steps.Select(
            phase => phase.Type == typeof(UpdatePhase) ? phase.With([.. change(phase.Steps)]) : phase)]);
    }

    [Fact]
    public void A_step_added_during_the_frame_runs_in_it_and_may_take_itself_out()
    {
        void Step()
        {
            _calls.Add("step");
            Change(steps => steps.Where(s => s.Type != typeof(FrameLoopTests)));
        }
        var adder = Make<Adder>();
        adder.Call = () =>
        {
            adder.Call = null;
            _calls.Add("component");
            Change(steps => steps.Append(new FrameStep(typeof(FrameLoopTests), Step)).Append(new FrameStep(typeof(string), () => _calls.Add("last"))));
        };
        Frames(2);
        Assert.Equal(["component", "step", "last", "last"], _calls);
    }

    [Fact]
    public void A_step_put_before_the_running_one_waits_for_the_next_frame()
    {
        var adder = Make<Adder>();
        adder.Call = () =>
        {
            adder.Call = () => _calls.Add("component");
            Change(steps => steps.Prepend(new FrameStep(typeof(FrameLoopTests), () => _calls.Add("first"))));
        };
        Frames(1);
        Assert.Empty(_calls);
        Frames(1);
        Assert.Equal(["first", "component"], _calls);
    }
}
