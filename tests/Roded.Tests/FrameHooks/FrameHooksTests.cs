using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Tests.FrameHooks;

public sealed class FrameHooksTests : RodedTest
{
    private readonly List<string> _log = [];

    private static bool IsHooked => FrameLoop.Current.Steps.SelectMany(phase => phase.Steps).Any(step => step.Type == typeof(DelayCall));

    [Fact]
    public void Hooks_run_in_the_order_of_the_frame()
    {
        Make<Ticker>().Test = this;
        UpdateRunner.UpdateCallback += () => _log.Add("runner");
        UpdateRunner.LateUpdateCallback += () => _log.Add("late runner");
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(string), () => _log.Add("end"));
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(string), () => _log.Add("end again"));
        PlayerLoopHooks.AddSubsystem<PreUpdatePhase>(typeof(int), () => _log.Add("before"));
        Action tick = () => _log.Add("timers");
        TimingPlayerLoop.Updated += tick;
        TimingPlayerLoop.Updated += tick;
        Frames(1);
        Assert.Equal(["before", "timers", "runner", "component", "end", "end again", "late runner", "late component"], _log);

        _log.Clear();
        PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(string));
        PlayerLoopHooks.RemoveSubsystem<PreUpdatePhase>(typeof(string));
        Frames(1);
        Assert.Equal(["before", "timers", "runner", "component", "end again", "late runner", "late component"], _log);
        Assert.Throws<ArgumentOutOfRangeException>("index", () => PlayerLoopHooks.InsertSubsystem<UpdatePhase>(typeof(int), -1, tick));
        Assert.Throws<ArgumentNullException>("type", () => PlayerLoopHooks.AddSubsystem<UpdatePhase>(null, tick));
    }

    [Fact]
    public void One_frame_later_is_the_end_of_the_next_updates()
    {
        var ticker = Make<Ticker>();
        ticker.Once = () => DelayCall.ByOneFrame(() =>
        {
            _log.Add("first");
            DelayCall.ByOneFrame(() => _log.Add("second"));
        });
        Assert.False(IsHooked);
        Frames(1);
        Assert.Empty(_log);
        Frames(1);
        Assert.Equal(["first"], _log);
        Frames(1);
        Assert.Equal(["first", "second"], _log);
        Assert.False(IsHooked);
    }

    [Fact]
    public void One_broken_call_drops_those_behind_it_in_its_frame()
    {
        var gone = Make<Ticker>();
        DelayCall.ByOneFrame(gone.Break);
        DelayCall.ByOneFrame(() => _log.Add("dropped"));
        Destroy(gone.SceneObject);
        Frames(1);
        DelayCall.ByOneFrame(() => _log.Add("next"));
        Frames(2);
        Assert.Equal(["next"], _log);
        Assert.Equal("The scene object assigned to 'Ticker:Break' Delayed call has been destroyed. Make sure you cancel any requests that you don't need before cleaning up.",
            Assert.Single(Complaints));
    }

    [Fact]
    public void What_runs_in_every_frame_runs_though_another_breaks()
    {
        var broken = Make<Ticker>();
        TimingPlayerLoop.Updated += broken.Break;
        TimingPlayerLoop.Updated += () => _log.Add("timer");
        UpdateRunner.UpdateCallback += broken.Break;
        UpdateRunner.UpdateCallback += () => _log.Add("runner");
        UpdateRunner.LateUpdateCallback += broken.Break;
        UpdateRunner.LateUpdateCallback += () => _log.Add("late runner");
        Frames(1);
        Assert.Equal(["timer", "runner", "late runner"], _log);
        Assert.Equal(3, Complaints.Count);
    }

    [Fact]
    public void Seconds_pass_in_game_time()
    {
        DelayCall.BySeconds(0.1f, () => _log.Add("a"));
        DelayCall.BySeconds(0, () => throw new InvalidOperationException("broken"));
        DelayCall.BySeconds(0, () => DelayCall.BySeconds(0, () => _log.Add("0")));
        Frames(2, 0.0625f);
        Assert.Equal(["a", "0"], _log);
        Assert.Equal(["Unable to invoke delayed call '[Non-Debug Build]' as an exception was thrown.", "InvalidOperationException: broken"], Complaints);

        Clock.Scale = 0;
        DelayCall.BySeconds(0.01f, () => _log.Add("b"));
        Frames(5);
        Assert.Equal(2, _log.Count);
        Clock.Scale = 1;
        Frames(2);
        Assert.Equal("b", _log[^1]);
        Assert.False(IsHooked);
    }

    [Fact]
    public void A_call_can_take_its_own_place_again()
    {
        DelayCall.BySeconds(0, () =>
        {
            DelayCall.CancelWithTag("blink");
            DelayCall.BySeconds(0, () => _log.Add("again"), "blink");
        }, "blink");
        Frames(2);
        Assert.Equal(["again"], _log);
    }

    [Fact]
    public void Calls_are_cancelled_by_id_and_tag()
    {
        var first = DelayCall.BySeconds(1, () => _log.Add("id"));
        DelayCall.BySeconds(0, () => _log.Add("runs"), "other");
        DelayCall.BySeconds(0, () => _log.Add("tag"), "tag");
        DelayCall.BySeconds(0, () => _log.Add("tag"), "tag");
        Assert.True(DelayCall.CancelWithID(first));
        Assert.False(DelayCall.CancelWithID(first));
        Assert.False(DelayCall.CancelWithTag(""));
        Assert.True(DelayCall.CancelWithTag("tag"));
        Assert.False(DelayCall.CancelWithTag("tag"));
        Frames(1);
        Assert.Equal(["runs"], _log);
        for (var i = 1; i < ushort.MaxValue; i++)
        {
            DelayCall.CancelWithID(DelayCall.BySeconds(1, null));
        }
        Assert.InRange(DelayCall.BySeconds(1, null), 1, ushort.MaxValue);
    }

    private sealed class Ticker : SceneComponent
    {
        public FrameHooksTests Test;
        public Action Once;

        public void Break() => throw new InvalidOperationException();

        protected internal override void OnFrame()
        {
            Test?._log.Add("component");
            Once?.Invoke();
            Once = null;
        }

        protected internal override void OnLateFrame() => Test?._log.Add("late component");
    }
}
