/*
 * Checks timers that are ticked by hand, timers that tick themselves with the frames, and how both
 * work with pausing. Listen writes each event into one shared log, so the tests can compare the
 * order of events as well as the times.
 */
using System.Collections.Generic;
using Engine;
using Roded.Pausing;
using Roded.Timing;

namespace Roded.Tests.Timing;

public sealed class TimerTests : RodedTest
{
    /// <summary>
    /// The test framework makes a new instance for each test, so the log starts empty.
    /// </summary>
    private readonly List<string> _log = [];

    [Fact]
    public void A_timer_tells_of_all_that_happens_to_it()
    {
        var timer = Listen(new Timer(1));
        timer.Start();
        timer.ManagedUpdate(0.25f);
        timer.Pause();
        // A paused timer ignores these 5 seconds, and Stop keeps the time already counted: 0.25
        // gone and 0.75 left.
        timer.ManagedUpdate(5);
        timer.Resume();
        timer.Stop();
        Assert.Equal((0.75f, 0.25f, 0.25f), (timer.TimeRemaining, timer.TimeElapsed, timer.CompletionRatio));
        // After Stop, Resume starts the timer afresh. The 1.5 seconds are taken from the full
        // second, which leaves -0.5, while the ratio stops at 1.
        timer.Resume();
        timer.ManagedUpdate(1.5f);
        Assert.Equal(["started", "updated", "paused", "resumed", "stopped", "resumed", "started", "completed"], _log);
        Assert.Equal((1, -0.5f, true, false), (timer.CompletionRatio, timer.TimeRemaining, timer.IsCompleted, timer.IsStarted));
        timer.Reset();
        Assert.Equal((0, false), (timer.CompletionRatio, timer.IsCompleted));
    }

    [Fact]
    public void One_that_ticks_itself_follows_the_clock_it_was_given_until_it_is_disposed()
    {
        using var game = Listen(new AutoTimer(0.1f));
        var real = Listen(new AutoTimer(0.1f, useUnscaledTime: true), "real ");
        game.Start();
        real.Start();
        // At half speed a frame adds 0.03125 seconds of game time but 0.0625 of real time. The
        // real timer passes 0.1 in the second frame, the other in the fourth.
        Clock.Scale = 0.5f;
        Frames(2, 0.0625f);
        Frames(2, 0.0625f);
        Assert.Equal(["started", "real started", "updated", "real updated", "updated", "real completed", "updated", "completed"], _log);
        real.Start();
        real.Dispose();
        real.Dispose();
        _log.Clear();
        Frames(10);
        Assert.Equal((0.1f, 0), (real.TimeRemaining, _log.Count));
    }

    [Fact]
    public void Only_what_the_games_pause_has_stopped_goes_on_with_the_game()
    {
        var running = new Timer(1) { IsHandlingPauseManager = true };
        var idle = new Timer(1) { IsHandlingPauseManager = true };
        var held = new Timer(1) { IsHandlingPauseManager = true };
        running.Start();
        held.Start();
        // Paused by hand before the game is, so the game's Resume must not wake it.
        held.Pause();
        PauseManager.Instance.Pause();
        Assert.True(running.IsPaused);
        PauseManager.Instance.Resume();
        Assert.Equal((true, false), (running.IsStarted, running.IsPaused));
        Assert.False(idle.IsStarted);
        Assert.True(held.IsPaused);

        running.IsHandlingPauseManager = false;
        PauseManager.Instance.Pause();
        Assert.False(running.IsPaused);
    }

    /// <summary>
    /// The name goes before each entry, which tells two timers in one log apart.
    /// </summary>
    private T Listen<T>(T timer, string name = "") where T : ITimer
    {
        timer.Completed += _ => _log.Add(name + "completed");
        timer.Paused += _ => _log.Add(name + "paused");
        timer.Resumed += _ => _log.Add(name + "resumed");
        timer.Started += _ => _log.Add(name + "started");
        timer.Stopped += _ => _log.Add(name + "stopped");
        timer.Updated += _ => _log.Add(name + "updated");
        return timer;
    }
}
