using Roded.Advertising.Helpers;
using Roded.Flow;
using Roded.Ratings;
using Roded.Timing;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.Services;

namespace ZARQ.GameScene;

// The moments at which something may be put before the player: an advertisement, or the question for a rating. Whether
// anything comes, and whether a grown-up must open it, is up to those who show it.
public partial class SandboxSceneView
{
    private const float SecondsBetweenAds = 5;

    // What the shops of advertisements call the occasions.
    private const string SandboxLocation = "Sandbox";
    private const string GameLocation = "Game";
    private const string RewardLocation = "Reward";
    private const string HeroTrayLocation = "HeroTray";
    private const string WorldTransportLocation = "WorldTransport";

    private readonly Timer _sandboxAdTimer = new(SecondsBetweenAds);
    private bool _triggerRtaOnPayoffComplete;
    private bool _triggerRtaOnTreatRewardClosedFocusGain;

    /// <summary>The question for a rating may come after the next gift.</summary>
    public bool TriggerRTAOnPayoffComplete { get => _triggerRtaOnPayoffComplete; set => _triggerRtaOnPayoffComplete = value; }

    private static bool DidChangeWorlds
        => Locator.Get<SandboxTeleportService>() is { } travel && Locator.Get<SandboxAreaService>() is { } areas
            && travel.OriginWorldType != Worlds.World.NONE && travel.OriginWorldType != areas.CurrentWorldType;

    private bool CanShowAdsAtLocation(string location) => FtuxService.IsFTUXComplete && location switch
    {
        SandboxLocation => IsInIdleSandboxMode(GetDefaultIdleCheckData()) && AdvertisementHelper.CanShowAdvertisement(SandboxLocation, false),
        WorldTransportLocation => !IsAppLaunch && DidChangeWorlds,
        GameLocation => !DidChangeWorlds,
        _ => true,
    };

    private void TryPreloadAdvertisement(string location)
    {
        if (CanShowAdsAtLocation(location))
        {
            AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
            AdvertisementHelper.PreloadAdvertisement(location, ignorePlayTimeTimer: false);
        }
    }

    private void OnPreloadComplete(bool isLoaded, string location)
    {
        if (isLoaded && location is SandboxLocation or GameLocation or RewardLocation or HeroTrayLocation or WorldTransportLocation && CanShowAdsAtLocation(location))
        {
            OnTimedAdReady(location);
        }
    }

    private static void OnTimedAdReady(string location) => AdvertisementHelper.ShowAdvertisement(location, reward: 0, locationPrefix: "", ignoreTimers: false);

    private void OnSandboxAdTimerDone(ITimer timer)
    {
        TryPreloadAdvertisement(SandboxLocation);
        timer.Start();
    }

    private void OfferAdvertisementOnReturn(string fromView)
    {
        if (fromView.Contains(FlowConstants.FlowScenes.CHARACTER_TRAY))
        {
            if (!_cachedParameters.HasChosenCharacter)
            {
                TryPreloadAdvertisement(HeroTrayLocation);
            }
        }
        else if (fromView.Contains(FlowConstants.FlowScenes.TREAT_REWARD))
        {
            if (_cachedParameters.IsFromActivity)
            {
                IfAlive(_cachedParameters.TreatRewardActivity)?.OnReturnedFromTreatPopup();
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

    // A gift is what the game comes round to again and again, and a happy moment.
    private void OnPayoffStarted(string prizeId) => _triggerRtaOnPayoffComplete = true;

    private void OnPayoffCompleted(string prizeId)
    {
        if (FlowManager.Existing?.CurrentView is { Key: FlowConstants.FlowScenes.TREAT_REWARD })
        {
            // Not before the pup has eaten.
            _triggerRtaOnTreatRewardClosedFocusGain |= _triggerRtaOnPayoffComplete;
        }
        else
        {
            AskForRatingOrOfferAdvertisement(_triggerRtaOnPayoffComplete);
        }
        _triggerRtaOnPayoffComplete = false;
    }

    private void AskForRatingOrOfferAdvertisement(bool mayAsk)
    {
        if (!mayAsk || RateThisAppManager.Instance?.TriggerPopup() != true)
        {
            TryPreloadAdvertisement(RewardLocation);
        }
    }
}
