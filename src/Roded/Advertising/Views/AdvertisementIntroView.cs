using System;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Advertising.Services;
using Roded.Flow;
using Roded.Timing;

namespace Roded.Advertising.Views;

/// <summary>Shows something before the game begins, where the configuration has anything for that. Nobody waits longer than some seconds for it.</summary>
public class AdvertisementIntroView : View
{
    private const string Location = AdvertisementLocationName.IntroVideo;

    [Authored]
    private string _actionKey = "";

    private AutoTimer _timeoutTimer;
    private bool _isWaitingOnFlow;
    private bool _hasLeft;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (!AdvertisementHelper.CanShowAdvertisement(Location, ignoreTimer: false))
        {
            GoToNextScene();
            return;
        }
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
        AdvertisementHelper.OnPreloadResult += PreloadResult;
        _timeoutTimer = new AutoTimer(AdvertisementHelper.IntroAdvertisementTimeOutTime) { IsHandlingPauseManager = true };
        _timeoutTimer.Completed += OnTimeoutTimerCompleted;
        _timeoutTimer.Start();
        AdvertisementHelper.PreloadAdvertisement(Location, ignorePlaytimeTimer: false);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_isWaitingOnFlow && FlowManager.Existing is { IsBusy: false })
        {
            _isWaitingOnFlow = false;
            TriggerAction();
        }
    }

    protected override void OnDestroyed()
    {
        StopListening();
        _timeoutTimer?.Dispose();
        base.OnDestroyed();
    }

    /// <summary>A touched advertisement stays open.</summary>
    protected virtual void OnInterstitialClick() => StopTimer();

    protected virtual void GoToNextScene()
    {
        if (_hasLeft)
        {
            return;
        }
        _hasLeft = _isWaitingOnFlow = true;
        StopTimer();
        StopListening();
    }

    private void PreloadResult(bool result, string location)
    {
        if (!result)
        {
            GoToNextSceneError(location);
        }
        else if (location == Location)
        {
            AdvertisementHelper.OnAdResult += GoToNextScene;
            AdvertisementHelper.ShowAdvertisement(Location, 0, "", ignoreTimers: false);
        }
    }

    private void OnAdStatusReceived(AdStatusListener adService)
    {
        switch (adService.Status)
        {
            case AdvertisementServiceStatus.AdDisplayed:
                StopTimer();
                break;
            case AdvertisementServiceStatus.AdClosedByUser or AdvertisementServiceStatus.AdDismissed:
                GoToNextScene();
                break;
            case AdvertisementServiceStatus.AdDisplayFailed:
                GoToNextSceneError(adService.AdInfo.LastShownLocation);
                break;
            case AdvertisementServiceStatus.AdPaused:
                OnInterstitialClick();
                break;
        }
    }

    private void GoToNextSceneError(string location)
    {
        if (location.Contains(Location, StringComparison.Ordinal))
        {
            GoToNextScene();
        }
    }

    private void OnTimeoutTimerCompleted(ITimer timer) => GoToNextScene();

    private void StopTimer() => _timeoutTimer?.Stop();

    private void StopListening()
    {
        AdvertisementHelper.OnPreloadResult -= PreloadResult;
        AdvertisementHelper.OnAdResult -= GoToNextScene;
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdStatusReceived);
    }

    private void TriggerAction() => FlowManager.Existing?.TriggerAction(_actionKey);
}
