/*
 * Decides when the question for a rating comes. RatingsInitializer makes the singleton, whose
 * Initialize creates the configuration and then the store. TriggerPopup takes each finished loop,
 * raises the counts, checks the conditions and has the store ask. A yes in the game's dialog
 * reaches HandleRateItPressed, which opens the product page and ends the asking. Lifetime loops
 * and the rated mark are saved, while the session's counts live only in fields.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Objects;
using Roded.Analytics;
using Roded.Flow;
using Roded.Initialization;
using Roded.Networking;
using Roded.Patterns.Singleton;
using Roded.Ratings.Distribution;
using Roded.Saving;

namespace Roded.Ratings;

/// <summary>Makes the manager while the game starts.</summary>
public sealed class RatingsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        RateThisAppManager.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !RateThisAppManager.IsInstanceNull;
}

/// <summary>Counts what the player has brought to an end, and now and then lets a grown-up be asked to rate the game.</summary>
public sealed class RateThisAppManager : SingletonComponent<RateThisAppManager>
{
    private AppDistributionPlatform _platform;
    private RateThisAppConfiguration _config;
    private int _gameLoopsThisSession;
    private int _triggersThisSession;

    /// <summary>A condition of the game's own, which must also be true.</summary>
    public static Func<bool> HasCompletedInitialCondition { get; set; } = static () => true;

    public bool IsAppRated { get => SaveManager.Instance.Load(SaveKeys.IsAppRated, false); private set => SaveManager.Instance.Save(SaveKeys.IsAppRated, value); }

    public int GameLoopsCompletedLifetime
    {
        get => SaveManager.Instance.Load(SaveKeys.LifetimeLoops, 0);
        private set => SaveManager.Instance.Save(SaveKeys.LifetimeLoops, value, true);
    }

    public int GameLoopsCompletedThisSession => _gameLoopsThisSession;

    public int TriggersThisSession => _triggersThisSession;

    public RateThisAppConfiguration Config => _config;

    /// <summary>The player has brought something to an end. Whether the question comes now.</summary>
    public bool TriggerPopup()
    {
        // Counted before the check, so that the loop just finished helps to reach the limits: with
        // 2 and 6, the second loop of a session can bring the question if it is at least the sixth
        // ever.
        _gameLoopsThisSession++;
        GameLoopsCompletedLifetime++;
        if (!ShouldShowRateThisApp())
        {
            return false;
        }
        TriggerRateThisApp();
        return true;
    }

    /// <summary>Called when somebody wants to rate the game. The question never comes again after that.</summary>
    public void HandleRateItPressed()
    {
        LogPromptRequested();
        SendRateThisAppEvent();
        _platform?.OpenProductPage(App.Options.Identifier, null);
        // Set once the page has been asked for; whether a rating was really given is not known
        // here.
        IsAppRated = true;
    }

    public void SendRateThisAppEvent() => RodedTelemetry.LogEvent("RateThisApp", new() { ["Location"] = CurrentViewKey("Unknown") }, ignoreWhitelist: false);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"[RateThisAppManager:\nGameLoopsCompletedLifetime={GameLoopsCompletedLifetime}\nGameLoopsCompletedThisSession={_gameLoopsThisSession}\nTriggersThisSession={_triggersThisSession}]");

    protected override void Initialize()
    {
        base.Initialize();
        _config = DataAsset.Create<RateThisAppConfiguration>();
        // Create takes the page address from the configuration at this moment, so the
        // configuration must come first.
        _platform = AppDistributionPlatform.Create(_config);
    }

    /// <summary>
    /// No flow, no current view or a view with an empty key gives the default.
    /// </summary>
    private static string CurrentViewKey(string defaultKey) => FlowManager.Existing?.CurrentView is { Key.Length: > 0 } view ? view.Key : defaultKey;

    private static void LogPromptRequested()
        => RodedTelemetry.LogEvent("RequestRatingPrompt", new Dictionary<string, string> { ["entry_point"] = CurrentViewKey("unkownLocation") }, ignoreWhitelist: false);

    /// <summary>
    /// Checked in this order up to the first condition that fails. With MaxPerSession at 1, one
    /// question shuts out a second in the same session; with 0 none comes.
    /// </summary>
    private bool ShouldShowRateThisApp()
        => RodedInternetReachability.Instance is { IsInternetReachable: true }
            && HasCompletedInitialCondition()
            && _config.ShowToPaid
            && GameLoopsCompletedLifetime >= _config.MinLoopsLifetime
            && _gameLoopsThisSession >= _config.MinLoopsSession
            && _triggersThisSession < _config.MaxPerSession
            && !IsAppRated;

    private void TriggerRateThisApp()
    {
        LogPromptRequested();
        _platform?.TriggerRating();
        // Counts the question, whatever the player answers.
        _triggersThisSession++;
    }

    /// <summary>
    /// The game must set its own condition after this hook, or it is replaced by one that is true.
    /// </summary>
    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => HasCompletedInitialCondition = static () => true;

    /// <summary>
    /// Progress is saved under these names; after a change, players would start again with no loops
    /// and as not having rated.
    /// </summary>
    public static class SaveKeys
    {
        public const string IsAppRated = "IsAppRated";
        public const string LifetimeLoops = "RateThisAppLoopsComplete";
    }
}
