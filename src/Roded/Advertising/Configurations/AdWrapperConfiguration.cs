using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Advertising.Configurations;

/// <summary>What one service may show, and where. It comes from the server of whoever publishes the game, never from an older answer.</summary>
public abstract class AdWrapperConfiguration : FilterableConfiguration
{
    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; }

    public string SDKPrimaryID { get; private set; } = "";

    public string SDKSecondaryID { get; private set; } = "";

    public bool TestModeEnabled { get; private set; }

    /// <summary>Only what was loaded before is shown.</summary>
    public bool PreloadRequired { get; private set; } = true;

    public bool PreloadOnInitialize { get; private set; }

    public bool UseAdvertisementButton { get; private set; }

    /// <summary>Also in the very first session.</summary>
    public bool InterstitialsFirstRun { get; private set; }

    /// <summary>Seconds that loading, or the first picture, may take.</summary>
    public int AdHandlerWaitTime { get; private set; } = 10;

    public int AdHandlerCleanupTimer { get; private set; } = 30;

    public int MinutesBeforeFirstAd { get; private set; }

    public int SecondsBeforeFirstAdForSession { get; private set; }

    public IReadOnlyList<AdConfig.AdEntry> Locations { get; private set; } = [];

    /// <summary>Places to which no pause between two showings applies.</summary>
    public IReadOnlyList<string> IgnoreTimeLocations { get; private set; } = [];

    public IReadOnlyList<string> Parameters { get; private set; } = [];

    public bool ShowExitGate { get; private set; } = true;

    /// <summary>One that is there already keeps what was said of it.</summary>
    public void AddLocation(AdConfig.AdEntry entry)
    {
        if (!Locations.Any(known => known.Location == entry.Location))
        {
            Locations = [.. Locations, entry];
        }
    }

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        Enabled = root.GetValue("Enabled", false);
        SDKPrimaryID = root.GetValue("SDKPrimaryID", "");
        SDKSecondaryID = root.GetValue("SDKSecondaryID", "");
        TestModeEnabled = root.GetValue("TestModeEnabled", false);
        PreloadRequired = root.GetValue("PreloadRequired", true);
        PreloadOnInitialize = root.GetValue("PreloadOnInitialize", false);
        MinutesBeforeFirstAd = root.GetValue("MinutesBeforeFirstAd", 0);
        SecondsBeforeFirstAdForSession = root.GetValue("SecondsBeforeFirstAdForSession", 0);
        UseAdvertisementButton = root.GetValue("UseAdvertisementButton", false);
        ShowExitGate = root.GetValue("ShowExitGate", true);
        if (!root.ContainsKey("InterstitialsFirstRun") && root.ContainsKey("IntersitialsFirstRun"))
        {
            EngineLog.Warning("One of your AdWrapper configs (AppLovin, Chartboost, MoPub, Vungle) is using the old, incorrect spelling of 'IntersitialsFirstRun'. Please correct it to 'InterstitialsFirstRun'.");
        }
        InterstitialsFirstRun = root.GetValue("InterstitialsFirstRun", root.GetValue("IntersitialsFirstRun", false));
        AdHandlerWaitTime = root.GetValue("AdHandlerWaitTime", 10);
        AdHandlerCleanupTimer = root.GetValue("AdHandlerCleanupTimer", 30);
        if (root["Locations"] is ArrayList places)
        {
            var isStatic = Texts(root, "ShowStaticInterstitialsOnly", []).Any(static country => country.ToUpperInvariant() == DataServerClient.ClientCountryCode);
            Locations =
            [
                .. places.Cast<object>().Select(place => AdConfig.AdEntry.FromHashtable(place as Hashtable) with { ShowExitGate = ShowExitGate, EntryPoint = nameof(AdConfig.AdType.Interstitial) })
                    .Select(entry => isStatic ? entry with { Type = AdConfig.AdType.Interstitial } : entry),
            ];
        }
        IgnoreTimeLocations = Texts(root, "IgnoreTimeLocations", IgnoreTimeLocations);
        Parameters = Texts(root, "Parameters", Parameters);
    }

    private static IReadOnlyList<string> Texts(Hashtable root, string key, IReadOnlyList<string> before)
        => root[key] is ArrayList list ? [.. list.Cast<object>().Select(static item => item?.ToString() ?? "")] : before;
}
