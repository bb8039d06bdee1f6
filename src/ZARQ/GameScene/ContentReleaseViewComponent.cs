/*
 * Counts play time in a scene and, once there is enough of it, lets the content film be shown
 * within the limits of the configuration. OnCreated loads that configuration and
 * OnConfigurationUpdated builds the timer from it; the frame advances the timer, and focus pauses
 * and resumes it. Callers ask through TryShowContentRelease, which records the showing before it
 * opens the popup. What has to outlive this component (play time, last session, shows for each
 * version) goes through SaveManager.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Objects;
using Roded.Configurations;
using Roded.Flow;
using Roded.Platforms;
using Roded.Saving;
using Roded.Services;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.GameScene;

/// <summary>Decides when a film tells of new places and pups: once for each version, when somebody has played for a while.</summary>
public sealed class ContentReleaseViewComponent : ViewComponent
{
    public const string LAST_CONTENT_RELEASE_SESSION_SAVE_KEY = "LAST_CONTENT_RELEASE_SESSION_SAVE_KEY";
    public const string CONTENT_RELEASE_SHOWN_SAVE_KEY = "Content_Update_{0}_Shown";
    public const string CONTENT_RELEASE_TIME_ELAPSED = "CONTENT_RELEASE_TIME_ELAPSED";
    public const string CONTENT_RELEASE_DEBUG = "CONTENT_RELEASE_DEBUG";

    private const float Day = 86400;

    private ManualUpdateTimer _playTime;
    private ContentReleaseConfiguration _configuration;
    /// <summary>
    /// True only while a timer exists, so code that has checked it may use _playTime without a null
    /// test. Once the limits rule the film out it stays false until the configuration is updated.
    /// </summary>
    private bool _isActive;
    private int _showsThisSession;
    private string _version = "";

    /// <summary>False where nobody expects a film after ten minutes, as in a game that a test steers.</summary>
    public static bool ComesByItself { get; set; } = true;

    public bool IsContentReleaseEnabled => Alive(_configuration) && _configuration.Data.EnableContentRelease;

    /// <summary>The content that the film is about.</summary>
    public string ContentShown => Alive(_configuration) ? _configuration.Data.ContentShown : "None";

    /// <summary>Whether to show the film now. Asking counts as showing it, so a caller that gets true has to show the film.</summary>
    public bool CanShowContentRelease
    {
        get
        {
            var saves = SaveManager.Instance;
            if (!ComesByItself || saves.Load(CONTENT_RELEASE_DEBUG, false))
            {
                return false;
            }
            // IsWithinLimits reads the configuration's data, so the enabled check, which also
            // proves the configuration alive, has to come first.
            if (!IsContentReleaseEnabled || !_isActive || !IsWithinLimits())
            {
                _isActive = false;
                return false;
            }
            if (_playTime.TimeSpent < _configuration.Data.ShowAfterTimePlayedInSeconds || Lessons.IsInProgress)
            {
                return false;
            }
            // The -1 makes the count come from the save; the default of 0 would write 1 each time
            // and ShowMaxTimes above 1 would never be reached.
            OnContentReleaseShown(VersionKey, -1);
            return true;
        }
    }

    private string VersionKey => string.Format(CultureInfo.InvariantCulture, CONTENT_RELEASE_SHOWN_SAVE_KEY, _version);

    /// <param name="versionKey">That of this version when empty.</param>
    /// <param name="showsOfVersion">How often it was shown before; below 0 the save knows.</param>
    public void OnContentReleaseShown(string versionKey = "", int showsOfVersion = 0)
    {
        var saves = SaveManager.Instance;
        var key = string.IsNullOrEmpty(versionKey) ? VersionKey : versionKey;
        _showsThisSession++;
        saves.Save(LAST_CONTENT_RELEASE_SESSION_SAVE_KEY, GameSessions.Current, true);
        // With 2 saved, -1 stores 3, while a given 0 stores 1 whatever was saved.
        saves.Save(key, (showsOfVersion < 0 ? saves.Load(key, 0) : showsOfVersion) + 1, true);
        _playTime?.Restart();
    }

    public void TryShowContentRelease()
    {
        if (CanShowContentRelease)
        {
            ShowContentReleaseUpsell();
        }
    }

    public void ShowContentReleaseUpsell()
    {
        TouchManager.Existing?.CancelAllTouches();
        IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter)?.ForceSetIdle();
        // Checking for a busy flow as well as for the popup keeps navigation off during the
        // transition, when the popup need not be on the stack yet.
        Locator.Get<TouchNavigationService>()?.NavigationOff.TakeWhile(this, static () => FlowManager.Existing is { } flow && (flow.IsBusy || flow.IsViewOnTheStack(FlowConstants.FlowScenes.CONTENT_RELEASE_UPSELL_POPUP)));
        FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.GO_TO_CONTENT_RELEASE_UPSELL_POPUP, new()
        {
            [FlowConstants.FlowParameters.SANDBOX_VIEW] = CurrentView,
            [FlowConstants.FlowParameters.CONTENT_RELEASE_CONTENT_SHOWN] = ContentShown,
        });
    }

    public override void OnViewOpened() => _playTime?.Resume();

    public override void GainFocus(Dictionary<string, object> parameters) => _playTime?.Resume();

    public override void LoseFocus(Dictionary<string, object> parameters) => _playTime?.Pause();

    public override void CloseView(Dictionary<string, object> parameters)
    {
        // Leaves the play time for the component of the next visit, which takes it up in
        // OnConfigurationUpdated.
        if (_isActive)
        {
            SaveManager.Instance.Save(CONTENT_RELEASE_TIME_ELAPSED, _playTime.TimeSpent, true);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Version 1.2 with revision 7 gives "1.2_7", so a new revision alone starts a new count.
        // If either is blank, both are dropped for "NA".
        _version = CoreServices.TryGet<IApplicationService>(out var game) && !string.IsNullOrWhiteSpace(game.Version) && !string.IsNullOrWhiteSpace(game.Revision) ? $"{game.Version}_{game.Revision}" : "NA";
        // The counter lives only as long as this component, so a film already shown in this
        // session is brought back from the save as 1.
        _showsThisSession = SaveManager.Instance.Load(LAST_CONTENT_RELEASE_SESSION_SAVE_KEY, -1) == GameSessions.Current ? 1 : 0;
        _configuration = DataAsset.Create<ContentReleaseConfiguration>();
        _configuration.Load();
        // Called by hand once, since the timer must exist before the view opens and an update may
        // not come.
        OnConfigurationUpdated(_configuration);
        _configuration.Updated += OnConfigurationUpdated;
    }

    protected override void OnFrame() => _playTime?.UpdateTimer(Clock.Delta);

    protected override void OnDestroyed()
    {
        if (Alive(_configuration))
        {
            _configuration.Updated -= OnConfigurationUpdated;
            _configuration = null;
        }
        base.OnDestroyed();
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        _playTime?.Stop();
        _playTime = null;
        _isActive = IsContentReleaseEnabled;
        if (!_isActive)
        {
            return;
        }
        _playTime = new ManualUpdateTimer(Day) { IsHandlingPauseManager = true };
        // Play time from an earlier visit to the scene counts too, but not from the last run of the game.
        var before = SaveManager.Instance.Load(CONTENT_RELEASE_TIME_ELAPSED, 0f);
        // Cleared as soon as it is read, so the same play time can't be counted twice.
        SaveManager.Instance.Save(CONTENT_RELEASE_TIME_ELAPSED, 0f, true);
        // With 240 seconds saved, the new timer is started, moved on by 240 and paused, so it
        // stands at the earlier time until the view opens or gains focus.
        if (before > 0 && !SandboxSceneView.IsAppLaunch)
        {
            _playTime.Start();
            _playTime.UpdateTimer(before);
            _playTime.Pause();
        }
    }

    private bool IsWithinLimits()
    {
        var (saves, limits) = (SaveManager.Instance, _configuration.Data);
        var last = saves.Load(LAST_CONTENT_RELEASE_SESSION_SAVE_KEY, -1);
        // A last session below 0 means never shown. With a cooldown of 2 and a film in session 5,
        // sessions 6 and 7 are refused and 8 is allowed. Any cooldown above 0 also refuses a
        // second film in the same session, even if ShowMaxPerSession would permit it.
        return saves.Load(VersionKey, 0) < limits.ShowMaxTimes && _showsThisSession < limits.ShowMaxPerSession
            && (limits.ShowSessionCooldown <= 0 || last < 0 || GameSessions.Current - last > limits.ShowSessionCooldown);
    }
}
