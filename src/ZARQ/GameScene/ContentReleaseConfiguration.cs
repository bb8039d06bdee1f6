using System.Collections;
using Newtonsoft.Json;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using ZARQ.Utilities;

namespace ZARQ.GameScene;

/// <summary>When the film of something new comes by itself, and which it is.</summary>
public sealed class ContentReleaseConfiguration : FilterableConfiguration
{
    public override string Key => nameof(ContentReleaseConfiguration);

    public ContentReleaseConfigData Data { get; private set; } = new();

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file))
        {
            return;
        }
        var (values, usual) = (file.Values, new ContentReleaseConfigData());
        Data = new ContentReleaseConfigData
        {
            EnableContentRelease = values.GetValue(nameof(usual.EnableContentRelease), usual.EnableContentRelease),
            ShowAfterTimePlayedInSeconds = values.GetValue(nameof(usual.ShowAfterTimePlayedInSeconds), usual.ShowAfterTimePlayedInSeconds),
            ShowMaxTimes = values.GetValue(nameof(usual.ShowMaxTimes), usual.ShowMaxTimes),
            ShowMaxPerSession = values.GetValue(nameof(usual.ShowMaxPerSession), usual.ShowMaxPerSession),
            ShowSessionCooldown = values.GetValue(nameof(usual.ShowSessionCooldown), usual.ShowSessionCooldown),
            ContentShown = values.GetValue(nameof(usual.ContentShown), usual.ContentShown),
            ShowNewTag = values.GetValue(nameof(usual.ShowNewTag), usual.ShowNewTag),
            ManualTriggerData = ReadTrigger(values, nameof(usual.ManualTriggerData)),
            AutomaticTriggerData = ReadTrigger(values, nameof(usual.AutomaticTriggerData)),
        };
    }

    private static SkipButtonTriggerData ReadTrigger(Hashtable values, string key)
    {
        var usual = new SkipButtonTriggerData();
        return new SkipButtonTriggerData
        {
            ShowBackButtonAfterTimeInSeconds = (values.GetValue<Hashtable>(key, null) ?? []).GetValue(nameof(usual.ShowBackButtonAfterTimeInSeconds), usual.ShowBackButtonAfterTimeInSeconds),
        };
    }

    /// <summary>For configurations that say what the button on a film does. Here it always closes the film, and so reads whatever a newer game may know.</summary>
    [JsonConverter(typeof(SafeStringEnumConverter<SkipButtonBehaviour>))]
    public enum SkipButtonBehaviour
    {
        Close,
    }

    public sealed record ContentReleaseConfigData
    {
        public bool EnableContentRelease { get; init; } = true;

        /// <summary>Counted from the start of the game, or from the last time.</summary>
        public float ShowAfterTimePlayedInSeconds { get; init; } = 600;

        /// <summary>Counted for each version of the game.</summary>
        public int ShowMaxTimes { get; init; } = 1;

        public int ShowMaxPerSession { get; init; } = 1;

        /// <summary>Games that must begin without it; 0 for none.</summary>
        public int ShowSessionCooldown { get; init; }

        public string ContentShown { get; init; } = "AquenneCoral";

        /// <summary>The film has a badge that says "new".</summary>
        public bool ShowNewTag { get; init; } = true;

        /// <summary>When the player asked for it.</summary>
        public SkipButtonTriggerData ManualTriggerData { get; init; } = new();

        /// <summary>When it came by itself.</summary>
        public SkipButtonTriggerData AutomaticTriggerData { get; init; } = new();
    }

    public sealed record SkipButtonTriggerData
    {
        /// <summary>After the film has begun; below 0 it is some seconds before its end.</summary>
        public float ShowBackButtonAfterTimeInSeconds { get; init; } = -1;
    }
}
