using Roded.Advertising.Helpers;
using Roded.Flow;
using Roded.Ratings;
using Roded.Timing;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>
/// The moments in the town at which an advertisement or the question for a rating can be shown. The classes that show them
/// decide whether they do, and whether a grown-up has to open them.
/// </summary>
internal sealed class SandboxOffers(SandboxSceneView view)
{
    private const float SecondsBetweenAds = 5;

    // The names of the occasions for advertisements.
    private const string SandboxLocation = "Sandbox";
    private const string GameLocation = "Game";
    private const string RewardLocation = "Reward";
    private const string HeroTrayLocation = "HeroTray";
    private const string WorldTransportLocation = "WorldTransport";

    private readonly Timer _sandboxAdTimer = new(SecondsBetweenAds);
    private bool _triggerRtaOnTreatRewardClosedFocusGain;

    /// <summary>The question for a rating may come after the next gift.</summary>
    public bool TriggerRTAOnPayoffComplete { get; set; }

    private static bool DidChangeWorlds
        => Locator.Get<SandboxTeleportService>() is { } travel && Locator.Get<SandboxAreaService>() is { } areas
            && travel.OriginWorldType != World.NONE && travel.OriginWorldType != areas.CurrentWorldType;

    public void Initialize()
    {
        _sandboxAdTimer.IsHandlingPauseManager = true;
        _sandboxAdTimer.Completed += OnSandboxAdTimerDone;
    }

    /// <summary>From now on gifts are such moments.</summary>
    public void WaitForGifts()
    {
        Locator.Get<CharacterProgressionService>()?.OnPayoffStarted += OnPayoffStarted;
        Locator.Get<CharacterProgressionService>()?.OnPayoffCompleted += OnPayoffCompleted;
    }

    /// <summary>And so is every time at which an advertisement is due.</summary>
    public void WaitForTimedAds() => TimedAdService.TimedAdReady += QuietMoments.ShowAdvertisement;

    public void Update(float deltaTime) => _sandboxAdTimer.ManagedUpdate(deltaTime);

    public void Pause() => _sandboxAdTimer.Pause();

    public void Resume() => _sandboxAdTimer.Resume();

    public void Stop()
    {
        _sandboxAdTimer.Dispose();
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        TimedAdService.TimedAdReady -= QuietMoments.ShowAdvertisement;
        Locator.Get<CharacterProgressionService>()?.OnPayoffStarted -= OnPayoffStarted;
        Locator.Get<CharacterProgressionService>()?.OnPayoffCompleted -= OnPayoffCompleted;
    }

    public void OnArrived() => TryPreloadAdvertisement(WorldTransportLocation);

    /// <summary>Called when a screen above the town has closed.</summary>
    public void OnReturned(string fromView, TownParameters parameters)
    {
        if (fromView.Contains(FlowConstants.FlowScenes.CHARACTER_TRAY))
        {
            if (!parameters.HasChosenCharacter)
            {
                TryPreloadAdvertisement(HeroTrayLocation);
            }
        }
        else if (fromView.Contains(FlowConstants.FlowScenes.TREAT_REWARD))
        {
            if (parameters.IsFromActivity)
            {
                IfAlive(parameters.TreatRewardActivity)?.OnReturnedFromTreatPopup();
                return;
            }
            AskForRatingOrOfferAdvertisement(_triggerRtaOnTreatRewardClosedFocusGain);
            _triggerRtaOnTreatRewardClosedFocusGain = false;
        }
        else if (fromView.Contains(FlowConstants.FlowScenes.WORLD_MAP) && !CanShowAdsAtLocation(WorldTransportLocation))
        {
            TryPreloadAdvertisement(GameLocation);
        }
    }

    private bool CanShowAdsAtLocation(string location) => Lessons.AreOver && location switch
    {
        SandboxLocation => view.IsInIdleSandboxMode(view.GetDefaultIdleCheckData()) && AdvertisementHelper.CanShowAdvertisement(SandboxLocation, false),
        WorldTransportLocation => !SandboxSceneView.IsAppLaunch && DidChangeWorlds,
        GameLocation => !DidChangeWorlds,
        _ => true,
    };

    private void TryPreloadAdvertisement(string location)
    {
        if (CanShowAdsAtLocation(location))
        {
            AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
            AdvertisementHelper.PreloadAdvertisement(location, ignorePlaytimeTimer: false);
        }
    }

    private void OnPreloadComplete(bool isLoaded, string location)
    {
        if (location is not (SandboxLocation or GameLocation or RewardLocation or HeroTrayLocation or WorldTransportLocation))
        {
            // The event belongs to another place.
            return;
        }
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        if (isLoaded && CanShowAdsAtLocation(location))
        {
            QuietMoments.ShowAdvertisement(location);
        }
    }

    private void OnSandboxAdTimerDone(ITimer timer)
    {
        TryPreloadAdvertisement(SandboxLocation);
        timer.Start();
    }

    // After a gift is a good moment for a rating: it comes regularly, and the player is happy.
    private void OnPayoffStarted(string prizeId) => TriggerRTAOnPayoffComplete = true;

    private void OnPayoffCompleted(string prizeId)
    {
        if (FlowManager.Existing?.CurrentView is { Key: FlowConstants.FlowScenes.TREAT_REWARD })
        {
            // On the screen for treats this waits until the pup has eaten and the screen closes.
            _triggerRtaOnTreatRewardClosedFocusGain |= TriggerRTAOnPayoffComplete;
        }
        else
        {
            AskForRatingOrOfferAdvertisement(TriggerRTAOnPayoffComplete);
        }
        TriggerRTAOnPayoffComplete = false;
    }

    private void AskForRatingOrOfferAdvertisement(bool mayAsk)
    {
        if (!mayAsk || RateThisAppManager.Instance?.TriggerPopup() != true)
        {
            TryPreloadAdvertisement(RewardLocation);
        }
    }
}
