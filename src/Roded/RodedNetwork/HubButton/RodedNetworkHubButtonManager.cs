/*
 * Brings up an icon button for a named place on a screen, and on a tap opens a popup that is
 * delivered as an advertisement. ShowHubButton keeps the request in static fields, so it may come
 * before Begin has loaded the configuration. TryAgain runs again whenever a missing condition may
 * have been met, and preloads the advertisement once all of them hold. OnPreloadComplete then
 * shows the button or, when _isOpeningHub says that a tap is waiting, the popup. The game is
 * paused while the popup is open, and OnHubClosed undoes that.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Helpers;
using Roded.AgeGates;
using Roded.Audio;
using Roded.Configurations;
using Roded.Debugging;
using Roded.Downloads.Requests;
using Roded.Flow;
using Roded.FrameHooks;
using Roded.Networking;
using Roded.Patterns.Observer;
using Roded.Patterns.Singleton;
using Roded.Pausing;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Extensions;
using Roded.RodedNetwork.Hub;
using Roded.RodedNetwork.Telemetry;
using Roded.Services;

namespace Roded.RodedNetwork.HubButton;

/// <summary>
/// Owns the small button on which the icons of the maker's other games take turns. Screens ask for it by the name of a place; it comes where
/// the configuration allows it, once there is something behind it, and goes with the screen.
/// </summary>
public sealed class RodedNetworkHubButtonManager : SingletonComponent<RodedNetworkHubButtonManager>
{
    /// <summary>
    /// Added to the name of the place to make the advertisement's location, and also passed on as
    /// its entry point.
    /// </summary>
    public const string HubButtonLocationName = "HubButton";
    /// <summary>
    /// {0} is the place and {1} the animation: "Shop" and "Spin" give
    /// "Prefabs/RodedNetworkHubButton/ShopSpin". With {0} left empty it is the prefab that places
    /// share.
    /// </summary>
    public const string DefaultButtonPrefabPath = "Prefabs/RodedNetworkHubButton/{0}{1}";

    // The animation with which the next button begins, on any screen.
    private static int s_animationIndex;

    // The screen that wants the button. It may ask before the other games are known; as the game comes, there are none.
    private static string _locationCache = "";
    /// <summary>
    /// Where the new button is attached. When it is null or destroyed, the manager's own transform
    /// takes its place.
    /// </summary>
    private static Transform _parentObject;
    /// <summary>
    /// The view that was in front when the button was asked for. A preload that ends after the
    /// player has moved to another view doesn't show the button there.
    /// </summary>
    private static View _view;

    /// <summary>
    /// Null again as soon as Remove has been called, even while the old button still slides out.
    /// </summary>
    private RodedNetworkHubButton _rodedNetworkHubButton;
    /// <summary>
    /// Set by TryAgain before the preload. The choice of the animation and InitializeButton both
    /// read it later.
    /// </summary>
    private RodedNetworkHubButtonConfig.LocationEntry _locationEntry = RodedNetworkHubButtonConfig.LocationEntry.Empty;
    /// <summary>
    /// Tells a preload that follows a tap from one that only gets the button ready. Remove clears
    /// it, so a late result can't open the popup once the button has been taken away.
    /// </summary>
    private bool _isOpeningHub;

    // What "Pause" has stopped, and must start again.
    private bool _hasPausedGame, _hasMutedMusic, _hasSilencedSpeech;

    /// <summary>The game behind the popup stands still, and goes on.</summary>
    public static event Action Paused;

    /// <inheritdoc cref="Paused"/>
    public static event Action Resumed;

    /// <summary>
    /// Raised for a tap even when the device is offline. In that case neither Opening nor Finished
    /// follows.
    /// </summary>
    public static event Action RodedNetworkHubButtonTapped;

    /// <summary>The games begin to be shown.</summary>
    public static event Action RodedNetworkHubButtonOpening;

    /// <summary>Raised when the popup of the button has closed, or couldn't open.</summary>
    public static event Action RodedNetworkHubButtonFinished;

    /// <summary>
    /// Raised through TellStatus only, so that listeners need no reference to the button itself.
    /// </summary>
    public static event Action<RodedNetworkHubButtonStatus> RodedNetworkHubButtonStatusChanged;

    /// <summary>
    /// The panel sets the button's IsVisible to false as a slide starts and to true when it has
    /// come to rest, so a button that is still sliding in doesn't count yet.
    /// </summary>
    public static bool IsRodedNetworkHubButtonVisible => Existing is { } manager && Alive(manager._rodedNetworkHubButton) && manager._rodedNetworkHubButton.IsVisible;

    /// <summary>In units of the interface.</summary>
    public static float RodedNetworkHubButtonWidth { get; private set; }

    /// <summary>The way in which the button shows itself this time.</summary>
    public static string CurrentButtonAnimationName { get; private set; } = "Unknown";

    /// <summary>
    /// True once Begin has created the configuration and called Load. It doesn't mean that the
    /// server has answered or that an icon is here.
    /// </summary>
    public static bool Initialized { get; private set; }

    /// <summary>Null before <see cref="Begin"/>.</summary>
    public RodedNetworkHubButtonConfiguration Configuration { get; private set; }

    /// <summary>Whether the button moves while the game is paused.</summary>
    public bool UseUnscaledTime { get; private set; }

    /// <summary>
    /// Null until the service exists and its Initialize has run. IsHere covers that case, so code
    /// that has passed IsHere may use it without a check.
    /// </summary>
    private static ContentProvider Media => CoreServices.Get<ICrossPromotionService>()?.MediaProvider;

    /// <summary>
    /// A missing reachability object counts as offline.
    /// </summary>
    private static bool IsOnline => RodedInternetReachability.Instance is { IsInternetReachable: true };

    /// <summary>
    /// "Shop" gives "ShopHubButton". Adding, preloading, showing and recognizing the result all
    /// depend on this same name, so a change of place in between makes an earlier result foreign.
    /// </summary>
    private static string AdLocation => _locationCache + HubButtonLocationName;

    // The screen that asked for it is in front.
    private static bool IsScreenInFront => Alive(_view) && FlowManager.Existing?.CurrentView == _view;

    /// <param name="parent">Null for a place of its own.</param>
    public static void ShowHubButton(string location, Transform parent)
    {
        (_locationCache, _parentObject, _view) = (location, parent, FlowManager.Existing?.CurrentView);
        // If there is no manager yet or a condition is missing, the request simply stays in the
        // static fields until a later TryAgain.
        Existing?.TryAgain();
    }

    /// <param name="clearCache">Whether the screen no longer wants the button. Otherwise it comes back when it can.</param>
    public static void RemoveRodedNetworkHubButton(bool clearCache)
    {
        // When the fields are kept, the next TryAgain, for example after the connection returns,
        // finds the same place and parent again.
        if (clearCache)
        {
            (_locationCache, _view, _parentObject) = ("", null, null);
        }
        Existing?.Remove();
    }

    public void Begin(bool useUnscaledTime)
    {
        // A second call must stop here, or each handler below would be subscribed twice.
        if (Alive(Configuration))
        {
            return;
        }
        UseUnscaledTime = useUnscaledTime;
        Media?.RequiresCachedAssetCleanup();
        if (RodedInternetReachability.Instance is { } reachability)
        {
            reachability.ReachabilityChanged += InternetStatusChange;
        }
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        Configuration = DataAsset.Create<RodedNetworkHubButtonConfiguration>();
        // Subscribed before Load, so that an answer that comes during Load isn't missed.
        Configuration.ServerResponseReceived += InitiateDownload;
        Configuration.Load();
        // Comes last because it opens the way for TryAgain, which reads Configuration.
        Initialized = true;
    }

    /// <summary>
    /// TryAgain registers this manager with the view that asked for the button. When that view
    /// closes, the request is forgotten as well, so nothing brings the button back on the next
    /// screen.
    /// </summary>
    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (subject is View { State: ViewStateId.Closing })
        {
            RemoveRodedNetworkHubButton(clearCache: true);
        }
    }

    /// <summary>Lets the game stand still behind the popup, without music and speech, or go on as it was. The popup's own buttons stay to be heard.</summary>
    public void Pause(bool pause)
    {
        var audio = AudioManager.Existing;
        if (pause)
        {
            // Only what is running now is noted. If the game was already paused or the music
            // already muted, the flag is false and the later Pause(false) leaves it that way.
            _hasPausedGame = !PauseManager.Instance.IsPaused;
            _hasMutedMusic = audio is { IsMusicMuted: false };
            _hasSilencedSpeech = audio is { IsVOEnabled: true };
            if (_hasPausedGame)
            {
                PauseManager.Instance.Pause();
            }
        }
        else if (_hasPausedGame)
        {
            PauseManager.Instance.Resume();
        }
        // Serves both directions: on pausing the flag has just been set above, on resuming it
        // still holds the answer from the pause.
        if (_hasMutedMusic)
        {
            IfAlive(audio)?.MuteMusic(pause);
        }
        if (_hasSilencedSpeech)
        {
            IfAlive(audio)?.EnableVO(!pause);
        }
        Guard.Raise(pause ? Paused : Resumed);
    }

    /// <summary>Called when the button was touched.</summary>
    internal void OpenRodedNetworkHub()
    {
        // Comes before the checks, so that taps which lead nowhere are counted too.
        OnRodedNetworkHubButtonTapped();
        if (!IsOnline)
        {
            return;
        }
        if (!Configuration.UseButtonAgeGate)
        {
            OpenHub();
            return;
        }
        // Only success opens the popup. Any other result ends the attempt through the Finished
        // event, so that listeners aren't left waiting.
        var gate = new AgeGateBuilder { FlowAction = "GO_TO_MORE_APPS_BUTTON_VERIFICATION", ShowLeavingAgeGate = false };
        gate.Closed += result =>
        {
            if (result == AgeGateChallengeResult.Success)
            {
                OpenHub();
            }
            else
            {
                OnRodedNetworkHubButtonFinished();
            }
        };
        gate.ShowAgeGate();
    }

    /// <summary>Null while none of its icons is here.</summary>
    [AliveOrNull]
    internal Texture GetTexture(string app)
    {
        // This check also vouches for the lines below: there is metadata, it has icon information,
        // and at least one icon is in the cache.
        if (!IsTextureAvailable(app))
        {
            return null;
        }
        var icons = RodedNetworkCreativesConfiguration.GetAppMetadata(app).IconURIInfo;
        // IsHere is passed as the condition for the choice, and the result is read from
        // WeightSelectedURI.
        icons.CalculateWeightedCreative(IsHere);
        return Media.GetTextureForUri(icons.WeightSelectedURI.BuildAssetUri());
    }

    [AliveOrNull]
    internal Texture GetMaskTexture() => IsHere(Configuration.Mask) ? Media.GetTextureForUri(Configuration.Mask.BuildAssetUri()) : null;

    [AliveOrNull]
    internal Texture GetOutlineTexture() => IsHere(Configuration.Outline) ? Media.GetTextureForUri(Configuration.Outline.BuildAssetUri()) : null;

    /// <summary>
    /// The comparison with true turns a missing app or missing icon information into false.
    /// </summary>
    internal bool IsTextureAvailable(string app) => RodedNetworkCreativesConfiguration.GetAppMetadata(app)?.IconURIInfo?.Creatives.Any(static icon => IsHere(icon.URI)) == true;

    internal void LogShowButtonTelemetry()
    {
        // Decides the entry point below by case-sensitive parts of the name. The landing page and
        // the drawer are tested before the settings, and a name with none of these parts, or no
        // name, counts as "GameLoop".
        var from = FlowManager.Existing?.LastActiveViewKey ?? "";
        RodedNetworkTelemetry.Log("DisplayVNButton", new()
        {
            ["location"] = _locationCache,
            ["nb_icon_displayed"] = Configuration.Apps.Count.ToString(CultureInfo.InvariantCulture),
            ["list_icon_displayed"] = string.Join(',', Configuration.Apps.Select(RodedNetworkHubButtonConfiguration.BaseCode)),
            ["entry_point"] = from.Contains("CROSS_PROMO_DRAWER", StringComparison.Ordinal) || from.Contains("LANDING_PAGE", StringComparison.Ordinal) ? "LandingPage"
                : from.Contains("SETTINGS", StringComparison.Ordinal) ? "Settings" : "GameLoop",
            ["button_animation"] = CurrentButtonAnimationName,
        });
        LogTelemetryEventWithLocation("RodedNetworkHubButton.ButtonServed");
    }

    internal static void TellStatus(RodedNetworkHubButtonStatus status) => Guard.Raise(RodedNetworkHubButtonStatusChanged, status);

    protected override void OnDestroyed()
    {
        // The helper's events are static and would otherwise keep calling the destroyed manager.
        // OnAdResult is subscribed only while the popup is open; removing a handler that isn't
        // there does no harm.
        base.OnDestroyed();
        if (RodedInternetReachability.Existing is { } reachability)
        {
            reachability.ReachabilityChanged -= InternetStatusChange;
        }
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        AdvertisementHelper.OnAdResult -= OnHubClosed;
    }

    /// <summary>
    /// Without a usable address or a media provider the picture counts as not here.
    /// </summary>
    private static bool IsHere(string name) => name.BuildAssetUri() is { Length: > 0 } uri && Media?.IsAssetAvailable(uri) == true;

    /// <summary>
    /// The place is left out altogether when there is none, instead of being sent empty.
    /// </summary>
    private void LogTelemetryEventWithLocation(string eventName)
        => RodedNetworkTelemetry.Log(eventName, _locationCache.Length > 0 ? new() { ["location"] = _locationCache } : []);

    private void InitiateDownload(DynamicConfiguration configuration)
    {
        // TryAgain is passed along with each download. Once the button is visible, the later calls
        // end at its first checks.
        foreach (var uri in Configuration.TextureUris)
        {
            // The first one is enough to begin with.
            Media?.Download(uri, TryAgain);
        }
        Media?.QueueCachedAssetsCleanup(new ContentProvider.CleanupCacheRequestInfo(RodedNetworkService.Uri));
        // Icons from an earlier run may already be in the cache, so the button needn't wait for a
        // download.
        TryAgain();
    }

    // The button's popup comes as an advertisement: without that there is nothing to open.
    private void TryAgain()
    {
        // Initialized must be tested first, as Configuration is null before Begin. If any
        // condition fails, nothing is changed and the request waits for the next call.
        if (Initialized && !IsRodedNetworkHubButtonVisible && Configuration.Locations.TryGetValue(_locationCache, out var entry) && entry.EnabledForPaidUser && IsOnline
            && Configuration.Apps.Any(IsTextureAvailable))
        {
            _locationEntry = entry;
            IfAlive(_view)?.RegisterObserver(this);
            Preload();
        }
    }

    /// <summary>
    /// Used to get the button ready and again after a tap. The location has to be known to the
    /// advertising configuration before it can be preloaded; the outcome arrives in
    /// OnPreloadComplete.
    /// </summary>
    private void Preload()
    {
        AdvertisementHelper.GetAdServiceFromName(RodedNetworkHubWrapper.MODULE_KEY)?.Advertisement.Configuration.AddLocation(new AdConfig.AdEntry
        {
            Location = AdLocation,
            EntryPoint = HubButtonLocationName,
            Type = nameof(AdConfig.AdType.HubButton),
            Enabled = true,
            ShowExitGate = Configuration.ShowExitGate,
            PaidFrequency = 1,
        });
        AdvertisementHelper.PreloadAdvertisement(AdLocation, true);
    }

    private void OnPreloadComplete(bool isSuccess, string location)
    {
        // The event also reports other advertisements, and ones for a place that has been given up
        // since.
        if (_locationCache.Length == 0 || location != AdLocation)
        {
            return;
        }
        // One result can serve both purposes: it may bring up the button here and still go on to
        // open the popup below.
        if (isSuccess && IsScreenInFront && !IsRodedNetworkHubButtonVisible)
        {
            ShowRodedNetworkHubButton();
        }
        if (!_isOpeningHub)
        {
            return;
        }
        // Cleared before anything else happens, so that one tap opens the popup at most once.
        _isOpeningHub = false;
        if (!isSuccess)
        {
            OnRodedNetworkHubButtonFinished();
            return;
        }
        OnRodedNetworkHubButtonOpening();
        UserActivity.AddToHubTelemery(UserActivity.ButtonAnimation, CurrentButtonAnimationName);
        // Subscribed only now, so that results of other advertisements don't reach OnHubClosed,
        // and before the popup is shown, so that its own result does.
        AdvertisementHelper.OnAdResult += OnHubClosed;
        Pause(true);
        AdvertisementHelper.ShowAdvertisement(AdLocation, 0, "", ignoreTimers: true);
    }

    private void ShowRodedNetworkHubButton()
    {
        // A button that is still there is shown again with its old animation. Only a new one takes
        // the next turn.
        if (!Alive(_rodedNetworkHubButton))
        {
            CurrentButtonAnimationName = GetAnimationType();
            if (CurrentButtonAnimationName.Length == 0)
            {
                // GetAnimationType gives an empty name if the place lists no types, the type is
                // unknown, or there are no simple animations. Then there is no button.
                Devorni.LogError("Button Animation is not set");
                return;
            }
            CreateRodedNetworkHubButton();
        }
        // Creating it may have failed for want of a prefab.
        IfAlive(_rodedNetworkHubButton)?.ShowButton();
    }

    private void CreateRodedNetworkHubButton()
    {
        // A place may have one of its own.
        var path = string.Format(CultureInfo.InvariantCulture, DefaultButtonPrefabPath, _locationCache, CurrentButtonAnimationName);
        // First the prefab made for this place, then the one without a place in its name.
        var template = IfAlive(Resources.Load<SceneObject>(path)) ?? Resources.Load<SceneObject>(string.Format(CultureInfo.InvariantCulture, DefaultButtonPrefabPath, "", CurrentButtonAnimationName));
        if (!Alive(template))
        {
            Devorni.LogError($"Failed to create RodedNetworkHubButton button prefab ({path}).");
            return;
        }
        if (!Alive(_parentObject) && Alive(_view))
        {
            // The button has the same distance to the camera as the screen.
            Transform.Position = Vector3.Zero with { Z = _view.Transform.Position.Z };
        }
        // The button may be inactive in the prefab, and would not be found without
        // includeInactive.
        _rodedNetworkHubButton = Instantiate(template, IfAlive(_parentObject) ?? Transform).GetComponentInChildren<RodedNetworkHubButton>(includeInactive: true);
        _rodedNetworkHubButton.InitializeButton(_locationEntry);
        RodedNetworkHubButtonWidth = _rodedNetworkHubButton.ButtonColliderWidth;
    }

    // The kinds take turns. Empty for one that nobody knows.
    private string GetAnimationType()
    {
        // With two types the index 0, 1, 2 picks the first, the second and the first again. The
        // type is only checked: TryParse also accepts plain numbers, so IsDefined has to reject
        // those without a member. The name that is returned comes from SimpleAnimations.
        var types = _locationEntry.ButtonTypes;
        return types.Count > 0 && Enum.TryParse<eAnimationType>(types[s_animationIndex++ % types.Count], out var type) && Enum.IsDefined(type) && Configuration.SimpleAnimations.Count > 0
            ? GetRandomSimpleAnimation() : "";
    }

    private string GetRandomSimpleAnimation()
    {
        var chosen = GetRandomButtonType(Configuration.SimpleAnimations);
        // Keeps this animation out of the draw until the others have had their turn.
        chosen.IsUsed = true;
        return chosen.Name;
    }

    // Each type comes once before any comes again.
    private static ButtonType GetRandomButtonType(IReadOnlyList<ButtonType> types)
    {
        var unused = types.Where(static type => !type.IsUsed).ToList();
        // With three types, the fourth draw finds none unused, frees all three and picks among
        // them, so the last of one round may also open the next. The list must not be empty, which
        // GetAnimationType has checked.
        if (unused.Count == 0)
        {
            unused.AddRange(types);
            unused.ForEach(static type => type.IsUsed = false);
        }
        return unused[SharedRandom.Range(0, unused.Count)];
    }

    private void Remove()
    {
        _isOpeningHub = false;
        // The button slides out by itself.
        IfAlive(_rodedNetworkHubButton)?.Hide();
        // Letting go at once makes the next request create a new button instead of calling back
        // the one that is leaving.
        _rodedNetworkHubButton = null;
    }

    private void OpenHub()
    {
        // The button may have gone while the age gate was open. Then only these two entries are
        // skipped, and the popup still opens.
        if (Alive(_rodedNetworkHubButton) && _rodedNetworkHubButton.CurrentImage is { Length: > 0 } app)
        {
            UserActivity.AddToHubTelemery(UserActivity.IconButtonTapped, app);
            LogTelemetryEventWithLocation($"RodedNetworkHubButton.{app}_Tapped");
        }
        RodedNetworkHubWrapper.HubTrigger = RodedNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED;
        // Set before the preload, so that even a result that is reported at once is taken as the
        // answer to the tap.
        _isOpeningHub = true;
        Preload();
    }

    private void OnHubClosed()
    {
        // Removes itself, or the end of any later advertisement would be taken for the end of this
        // popup.
        AdvertisementHelper.OnAdResult -= OnHubClosed;
        Pause(false);
        OnRodedNetworkHubButtonFinished();
    }

    private void OnRodedNetworkHubButtonTapped()
    {
        LogTelemetryEventWithLocation("RodedNetworkHubButton.ButtonTapped");
        Guard.Raise(RodedNetworkHubButtonTapped);
    }

    private static void OnRodedNetworkHubButtonOpening() => Guard.Raise(RodedNetworkHubButtonOpening);

    // Reports the end, and shows the button again.
    private void OnRodedNetworkHubButtonFinished()
    {
        Guard.Raise(RodedNetworkHubButtonFinished);
        // The retry comes one frame after the listeners have heard of the end, and does nothing if
        // the button is still visible.
        DelayCall.ByOneFrame(TryAgain);
    }

    private void InternetStatusChange(bool isReachable)
    {
        if (isReachable)
        {
            TryAgain();
        }
        else
        {
            // Takes the button away but keeps the place, so that the branch above can bring it
            // back.
            Remove();
        }
    }

    /// <summary>
    /// Static values and handlers outlive the objects of a scene, so they are reset by hand before
    /// the first one. A new static field or event needs its reset here too.
    /// </summary>
    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        (RodedNetworkHubButtonTapped, RodedNetworkHubButtonOpening, RodedNetworkHubButtonFinished, RodedNetworkHubButtonStatusChanged) = (null, null, null, null);
        (Paused, Resumed) = (null, null);
        (_locationCache, _parentObject, _view) = ("", null, null);
        (s_animationIndex, CurrentButtonAnimationName, Initialized, RodedNetworkHubButtonWidth) = (0, "Unknown", false, 0);
    }
}
