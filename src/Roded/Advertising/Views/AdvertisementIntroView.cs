using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Flow;
using Roded.Timing;

namespace Roded.Advertising.Views;

/// <summary>Shows something before the game begins, where the configuration has anything for that. Nobody waits longer than some seconds for it.</summary>
public sealed class AdvertisementIntroView : View
{
    private const string Location = "IntroVideo";

    [Authored]
    private string _actionKey = "";

    private AutoTimer _timeoutTimer;
    private bool _isLeaving;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (!AdvertisementHelper.CanShowAdvertisement(Location, ignoreTimer: false))
        {
            _isLeaving = true;
            return;
        }
        AdvertisementHelper.OnPreloadResult += OnPreloaded;
        AdvertisementHelper.OnAdResult += GoToNextScene;
        _timeoutTimer = new AutoTimer(AdvertisementHelper.Configuration.IntroAdvertisementTimeOutTime) { IsHandlingPauseManager = true };
        _timeoutTimer.Completed += _ => _isLeaving |= !AdvertisementHelper.IsAdBeingDisplayed;
        _timeoutTimer.Start();
        AdvertisementHelper.PreloadAdvertisement(Location, ignorePlaytimeTimer: false);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_isLeaving && FlowManager.Existing is { IsBusy: false } flow)
        {
            _isLeaving = false;
            flow.TriggerAction(_actionKey);
        }
    }

    protected override void OnDestroyed()
    {
        AdvertisementHelper.OnPreloadResult -= OnPreloaded;
        AdvertisementHelper.OnAdResult -= GoToNextScene;
        _timeoutTimer?.Dispose();
        base.OnDestroyed();
    }

    private void OnPreloaded(bool result, string location)
    {
        if (location != Location || _isLeaving)
        {
            return;
        }
        if (result)
        {
            AdvertisementHelper.ShowAdvertisement(Location, 0, "", ignoreTimers: false);
        }
        else
        {
            GoToNextScene();
        }
    }

    private void GoToNextScene() => _isLeaving = true;
}
