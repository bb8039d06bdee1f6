using System;
using Roded.Advertisements.Telemetry;
using Roded.Timing;

namespace Roded.Advertisements.Utilities;

/// <summary>Tells of every minute that the game has run, paused or not.</summary>
public sealed class PlayTimeTracker : IDisposable
{
    private readonly AutoTimer _adTimer;

    public PlayTimeTracker(float seconds)
    {
        _adTimer = new AutoTimer(seconds, useUnscaledTime: true);
        _adTimer.Completed += _ =>
        {
            PlayTimeTrackerEvents.UpdatePlayTimeTelemetry();
            _adTimer.Start();
        };
    }

    public void Start() => _adTimer.Start();

    public void Dispose() => _adTimer.Dispose();
}
