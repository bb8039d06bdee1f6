using System;
using System.Collections.Generic;
using Roded.Pausing;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class ManualUpdateTimerTests
{
    [Fact]
    public void It_keeps_what_it_ran_over_and_can_be_started_from_its_end()
    {
        var log = new List<string>();
        var timer = new ManualUpdateTimer(1)
        {
            OnUpdate = () => log.Add("update"),
            OnDone = () => log.Add("done"),
            OnTimerDone = done => done.Start(done.StartTime + 1),
        };
        timer.UpdateTimer(5);
        timer.Start();
        timer.UpdateTimer(0.5f);
        Assert.Equal((0.5f, 0.5f, 0.5f), (timer.Ratio, timer.TimeSpent, timer.TimeLeft));
        timer.Pause();
        timer.UpdateTimer(5);
        timer.Resume();
        timer.UpdateTimer(0.25f);
        timer.OnTimerDone += done => log.Add($"{done.StartTime} {done.IsStarted}");
        timer.UpdateTimer(0.5f);
        Assert.Equal(["update", "update", "done", "2 True"], log);

        timer.OnTimerDone = null;
        timer.UpdateTimer(2.5f);
        Assert.Equal((0, 0.5f, true, 1), (timer.TimeLeft, timer.DoneTimeOver, timer.IsDone, timer.Ratio));
        timer.Stop();
        Assert.Equal((2, false), (timer.TimeLeft, timer.IsDone));
        Assert.Throws<InvalidOperationException>(timer.Update);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-1, 0.5f, 1.5f)]
    public void No_time_ends_at_the_first_tick(float time, float step, float over)
    {
        var timer = new ManualUpdateTimer(time);
        timer.Start();
        timer.UpdateTimer(step);
        Assert.Equal((true, over), (timer.IsDone, timer.DoneTimeOver));
    }

    [Fact]
    public void It_can_stand_still_with_the_game()
    {
        var timer = new ManualUpdateTimer(1) { IsHandlingPauseManager = true };
        timer.Start();
        PauseManager.Instance.Pause();
        timer.UpdateTimer(0.5f);
        PauseManager.Instance.Resume();
        timer.UpdateTimer(0.25f);
        Assert.Equal(0.75f, timer.TimeLeft);
    }
}
