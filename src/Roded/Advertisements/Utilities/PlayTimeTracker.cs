using System;
using Roded.Advertisements.Telemetry;
using Roded.Timing;

namespace Roded.Advertisements.Utilities;

/// <summary>Tells of every minute that the game has run, paused or not.</summary>
public sealed class PlayTimeTracker : IDisposable
{
    private readonly AutoTimer _adTimer;

    public PlayTimeTracker(float time)
    {
        _adTimer = new AutoTimer(time, useUnscaledTime: true);
        _adTimer.Completed += OnTimerDone;
    }

    public void StartTimer()
    {
        if (!_adTimer.IsStarted)
        {
            _adTimer.Start();
        }
    }

    public void StopTimer() => _adTimer.Stop();

    public void Dispose() => _adTimer.Dispose();

    private void OnTimerDone(ITimer timer)
    {
        PlayTimeTrackerEvents.UpdatePlayTimeTelemetry();
        StartTimer();
    }
}
