using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using Roded.Advertising.Helpers;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.Localization;
using Roded.Localization.Processors;
using Roded.Services;
using Roded.UserData;

namespace Roded.Settings;

/// <summary>
/// A long text in several languages, with the lines of each below its locale. A line can depend on servers: { "For": "Progress", "Text":
/// "..." } is shown if there is one for progress, { "For": "Events", "And": "Settings", ... } if there are both, { "Without": "Worlds", ... }
/// if there is none, and "For": "Nothing" if there is nothing to which a parent could agree. "{saves}" stands for the folder that must be
/// deleted to begin anew.
/// </summary>
public abstract class LocalizedTextFileConfiguration : FilterableConfiguration
{
    public const string DebugTag = nameof(LocalizedTextFileConfiguration);
    public const string DefaultLanguageCode = "en";
    public const string ContentKey = "Content";

    private const string SavesMark = "{saves}";

    // Translators mark breaks here as they do in the string tables.
    private static readonly SegmentationProcessor s_processor = new();

    private readonly Dictionary<string, ArrayList> _content = [];

    public abstract string TitleLocalizationKey { get; }

    /// <summary>Empty while there are no texts.</summary>
    public string Title
        => !string.IsNullOrEmpty(TitleLocalizationKey) && CoreServices.TryGet<ILocalizationService>(out var service) ? service.GetText(TitleLocalizationKey) ?? "" : "";

    public string Text => GetLocalizedContent();

    /// <summary>In the player's language, or else in English.</summary>
    public string GetLocalizedContent()
    {
        var id = CoreServices.Get<ILocalizationService>()?.Locale?.ID;
        if (id is null || !_content.ContainsKey(id))
        {
            Devorni.LogWarning(DebugTag, $"No localized content found for \"{id}\"; defaulting to \"{DefaultLanguageCode}\".");
            id = DefaultLanguageCode;
        }
        if (_content.TryGetValue(id, out var lines))
        {
            return s_processor.Process(lines.Cast<object>().Select(ReadLine).Where(static line => line is not null)
                .Aggregate(new StringBuilder(), static (text, line) => text.Append(line).Append('\n')).ToString())
                .Replace(SavesMark, Path.GetFullPath(App.Options.UserFolder), StringComparison.Ordinal);
        }
        EngineLog.Error("No content found for " + id);
        return "";
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file))
        {
            return;
        }
        _content.Clear();
        foreach (DictionaryEntry entry in file.Values ?? [])
        {
            if (entry.Value is Hashtable locale)
            {
                _content[entry.Key.ToString()] = locale[ContentKey] as ArrayList ?? [];
            }
        }
    }

    // Other advertisers than our own games have no server that the game knows.
    private static SharedData Named
        => Sharing.Named | (AdvertisementHelper.Configuration is { Enabled: true, AdServices.Count: > 0 } ? SharedData.Advertisements : SharedData.Nothing);

    // Null for a line that doesn't hold now.
    private static string ReadLine(object line) => line is not Hashtable conditional ? line as string ?? "" : Holds(conditional, Named) ? conditional.GetValue("Text", "") : null;

    private static bool Holds(Hashtable line, SharedData named)
    {
        var what = line.GetValue("For", SharedData.Nothing);
        return line.ContainsKey("Without") ? (named & line.GetValue("Without", SharedData.Everything)) == SharedData.Nothing
            : what == SharedData.Nothing ? (named & SharedData.Anything) == what
            : (named & what) != SharedData.Nothing && (named & line.GetValue("And", what)) != SharedData.Nothing;
    }
}

public sealed class PrivacyPolicyConfiguration : LocalizedTextFileConfiguration
{
    public const string ConfigFilename = "PrivacyPolicy";
    public const string DefaultTitleLocalizationKey = "SETTINGS_PRIVACY_POLICY_BUTTON";

    public override string Key => ConfigFilename;

    public override string TitleLocalizationKey => DefaultTitleLocalizationKey;
}

public sealed class UserAgreementConfiguration : LocalizedTextFileConfiguration
{
    public const string ConfigFilename = "UserAgreement";

    public override string Key => ConfigFilename;

    public override string TitleLocalizationKey => "SETTINGS_USER_AGREEMENT_BUTTON";
}

public sealed class HelpAndFaqConfiguration : LocalizedTextFileConfiguration
{
    public const string ConfigFilename = "HelpAndFaq";

    public override string Key => ConfigFilename;

    public override string TitleLocalizationKey => "SETTINGS_HELP_BUTTON";
}
