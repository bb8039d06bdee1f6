using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;
using Roded.Analytics;
using Roded.Initialization;
using Roded.Localization;
using Roded.Platforms;
using Roded.Saving;
using Roded.Services;
using Roded.UserData;

namespace Roded.Legal;

public static class LegalPopupTelemetry
{
    public static void LogEvent(string eventName, Dictionary<string, string> parameters) => RodedTelemetry.LogEvent(eventName, parameters, ignoreWhitelist: false);
}

/// <summary>Loads the notice while the game starts.</summary>
public sealed class LegalInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        LegalRequirementsManager.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}

/// <summary>Decides whether the notice for grown-ups is due, and remembers that it was confirmed.</summary>
public static class LegalRequirementsManager
{
    public const string SavesMessageKey = "SAVES_FAIL_MSG";

    private static readonly Dictionary<LinkTag, int> s_clicks = [];

    private static LegalPopupConfiguration s_configuration;
    private static bool s_hasToldOfSaves;

    /// <summary>Null before the start of the game.</summary>
    [AliveOrNull]
    public static LegalPopupConfiguration Configuration => IfAlive(s_configuration);

    private static string Version => CoreServices.Get<IApplicationService>()?.Version ?? "";

    public static void Initialize()
    {
        s_configuration = DataAsset.Create<LegalPopupConfiguration>();
        s_configuration.Load();
    }

    /// <summary>Any notice was confirmed before.</summary>
    public static bool HasSeenLegalPrompt() => LoadText(SaveKeys.LastShownAppVersion).Length > 0 || LoadText(SaveKeys.LastShownConfigKey).Length > 0;

    public static bool HasSeenLegalPromptForThisVersion() => LoadText(SaveKeys.LastShownAppVersion) == Version;

    public static void SaveLastShown()
    {
        if (SaveManager.Instance is not { } saves || Configuration is not { } configuration)
        {
            return;
        }
        saves.Save(SaveKeys.LastShownAppVersion, Version, true);
        saves.Save(SaveKeys.LastShownConfigKey, configuration.MessageKey, true);
        if (configuration.UseNewPopup)
        {
            saves.Save(configuration.GetCurrentUpdateSaveKey(), true);
        }
    }

    /// <summary>The plain notice: this message wasn't confirmed yet.</summary>
    public static bool ShouldShowPopup()
        => Configuration is { Enabled: true } configuration && HasText(configuration) && LoadText(SaveKeys.LastShownConfigKey) != configuration.MessageKey;

    /// <summary>Whether the notice is due: its date has come and it wasn't confirmed yet, or there is a server that it didn't name then.</summary>
    public static bool ShouldShowUpdate()
        => IsToTellOfSaves || Configuration is { Enabled: true } configuration && HasText(configuration) && IsUpdateAvailable() && (!HasSeenUpdate(configuration) || IsAgreementMissing(configuration));

    /// <summary>The disk keeps nothing, which grown-ups should know: once a run, before anything else.</summary>
    public static bool IsToTellOfSaves => UserFiles.IsFailing && !s_hasToldOfSaves && HasLocalizedString(SavesMessageKey);

    public static void OnToldOfSaves() => s_hasToldOfSaves = true;

    /// <summary>There is a server, and a notice that tells of it, which nobody has answered.</summary>
    public static bool IsAgreementMissing(LegalPopupConfiguration configuration) => (GetMessage(configuration.ModernMessageKey).Told & ~(Sharing.Allowed | Sharing.Refused)) != SharedData.Nothing;

    /// <summary>
    /// The message that lists all data which may leave the device, together with that list. Without such a message there is nothing to which
    /// a parent could agree.
    /// </summary>
    public static (string Key, SharedData Told) GetMessage(string key)
    {
        var wanted = Sharing.Wanted;
        var telling = $"{key}_{wanted.ToString().ToUpperInvariant().Replace(", ", "_")}";
        return wanted != SharedData.Nothing && HasLocalizedString(telling) ? (telling, wanted) : (key, SharedData.Nothing);
    }

    public static bool IsUpdateAvailable() => Configuration is { } configuration && DateTime.Today >= configuration.UpdateNoticeDate;

    public static bool HasLocalizedString(string key) => !string.IsNullOrEmpty(key) && GetLocalizedText(key, null) is { Length: > 0 } text && text != key;

    public static string GetLocalizedText(string key, string defaultValue)
        => CoreServices.TryGet<ILocalizationService>(out var service) ? service.GetText(key, defaultValue) : defaultValue;

    public static void AddClick(LinkTag tag) => s_clicks[tag] = TimesLinkWasClicked(tag) + 1;

    public static int TimesLinkWasClicked(LinkTag tag) => s_clicks.GetValueOrDefault(tag);

    private static string LoadText(string key) => SaveManager.Instance?.Load(key, "") ?? "";

    private static bool HasSeenUpdate(LegalPopupConfiguration configuration) => SaveManager.Instance?.Load(configuration.GetCurrentUpdateSaveKey(), false) == true;

    private static bool HasText(LegalPopupConfiguration configuration) => HasLocalizedString(configuration.MessageKey) || HasLocalizedString(configuration.ModernMessageKey);

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        (s_configuration, s_hasToldOfSaves) = (null, false);
        s_clicks.Clear();
    }

    public static class SaveKeys
    {
        public const string LastShownAppVersion = "LastShownAppVersion";
        public const string LastShownConfigKey = "LastShownConfigKey";
    }
}
