using Roded.Advertising.Helpers;
using Roded.Advertising.Services;
using Roded.Timing;

namespace Roded.Advertising.Utilities;

/// <summary>Gives a service up that takes too long. Real time counts, also while the game is paused.</summary>
public sealed class AdvertisementTimerTracker
{
    private readonly AutoTimer _adTimer;
    private eTimerType _timerType;

    public AdvertisementTimerTracker(float time)
    {
        _adTimer = new AutoTimer(time, useUnscaledTime: true);
        _adTimer.Completed += OnTimerDone;
    }

    public enum eTimerType
    {
        NONE = 0,
        AD_CACHING = 1,
        AD_DISPLAY = 2,
    }

    /// <summary>Is told of the end while there is no request, for loads that a service has begun by itself.</summary>
    internal AdStatusListener Listener { get; init; }

    public void StartTimer(eTimerType timerType)
    {
        _timerType = timerType;
        if (!_adTimer.IsStarted)
        {
            _adTimer.Start();
        }
    }

    public void StopTimer()
    {
        _adTimer.Stop();
        _adTimer.Dispose();
    }

    private void OnTimerDone(ITimer timer) => (AdvertisementHelper.CurrentProcessingAdService?.Listener ?? Listener)?.SendServiceStatus(_timerType switch
    {
        eTimerType.AD_CACHING => AdvertisementServiceStatus.AdCacheTimedOut,
        eTimerType.AD_DISPLAY => AdvertisementServiceStatus.AdDisplayTimedOut,
        _ => AdvertisementServiceStatus.Unknown,
    });
}
