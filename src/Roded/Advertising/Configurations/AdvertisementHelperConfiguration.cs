using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.AgeGates;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;
using Roded.RodedNetwork;

namespace Roded.Advertising.Configurations;

public enum PriorityType
{
    NONE = 0,

    /// <summary>Another service begins each time.</summary>
    CYCLE = 1,

    /// <summary>Always in the order of the list.</summary>
    WATERFALL = 2,
}

/// <summary>"AdvertisementHelper": whether anything is advertised at all, by whom, and how rarely. As it comes, nothing is.</summary>
public sealed class AdvertisementHelperConfiguration : FilterableConfiguration
{
    // How the service of today was called once.
    private const string OldHubName = "VORNINETWORKHUB";
    private const string HubName = "CROSSPROMO";

    private SortedDictionary<int, int> _cooldowns = new() { [1] = 60 };
    private int _timedAdCooldown = 60;

    public override string Key => "AdvertisementHelper";

    public override bool IsCacheEnabled => false;

    public bool Enabled { get; private set; }

    /// <summary>Names of services in the order in which they are asked, in capitals.</summary>
    public IReadOnlyList<string> AdServices { get; private set; } = [];

    public bool CanToggleAdvertisement { get; private set; }

    /// <summary>The pause between two showings; it grows with the number of starts, which may not be known when this comes.</summary>
    public int SecondsBetweenInterstitials => _cooldowns.LastOrDefault(static pause => pause.Key <= RodedNetworkService.TotalNbLaunch).Value;

    public int TimedAdInterval => _timedAdCooldown + SecondsBetweenInterstitials;

    public bool AdvertisementWarningEnabled { get; private set; }

    public AgeGateChallengeType ChallengeType { get; private set; }

    public bool ExitOnAdvertisementAgeGateFail { get; private set; }

    public bool RemoveAdvertisementOnAgeGateFail { get; private set; }

    public bool AdvertisementWarningShowOnce { get; private set; }

    public int AdvertisementWarningFrequency { get; private set; } = 1;

    public AdvertisementAdConfig.eWarningViewAction WarningViewAction { get; private set; }

    public IReadOnlyList<string> ListOfDisabledLocations { get; private set; } = ["Parent", "Generic_AllTabs", "Generic_Settings", "Generic_StoreBanner", "Generic_Store", "Generic_FAQ"];

    /// <summary>Events that are an occasion as well.</summary>
    public IReadOnlyList<string> ListOfEnabledTelemetryLocations { get; private set; } = [];

    /// <summary>Lists of countries, by what is done there.</summary>
    public Hashtable FilterActions { get; private set; } = [];

    public PriorityType AdPriorityType { get; private set; } = PriorityType.WATERFALL;

    public int AdulthoodAge { get; private set; } = 14;

    public int IntroAdvertisementTimeOutTime { get; private set; } = 5;

    public IReadOnlyList<AdvertisementAdConfig.ConditionalRule> ConditionalLocations { get; private set; } = [];

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        Enabled = root.GetValue("Enabled", false);
        _timedAdCooldown = root.GetValue("BaseTimedAdCooldown", 60);
        _cooldowns = ReadCooldowns(root["CooldownIntervals"] as Hashtable);
        AdvertisementWarningEnabled = root.GetValue("AdvertisementWarningEnabled", false);
        ChallengeType = root.GetValue("ChallengeType", AgeGateChallengeType.Default);
        ExitOnAdvertisementAgeGateFail = root.GetValue("ExitOnAdvertisementAgeGateFail", false);
        RemoveAdvertisementOnAgeGateFail = root.GetValue("RemoveAdvertisementOnAgeGateFail", false);
        AdvertisementWarningShowOnce = root.GetValue("AdvertisementWarningShowOnce", false);
        AdvertisementWarningFrequency = root.GetValue("AdvertisementWarningFrequency", 1);
        AdServices = [.. (Texts(root, "ListOfAdServices") ?? ["DefaultService"]).Select(static name => Renamed(name.ToUpperInvariant()))];
        ListOfDisabledLocations = Texts(root, "ListOfDisabledLocations") ?? ListOfDisabledLocations;
        ListOfEnabledTelemetryLocations = Texts(root, "ListOfEnabledTelemetryLocations") ?? [];
        FilterActions = root["FilterActions"] as Hashtable ?? [];
        AdPriorityType = Enum.TryParse<PriorityType>(root.GetValue("PriorityType", ""), ignoreCase: true, out var priority) ? priority : PriorityType.WATERFALL;
        AdulthoodAge = root.GetValue("AdulthoodAge", 14);
        IntroAdvertisementTimeOutTime = root.GetValue("IntroAdvertisementTimeOutTime", 5);
        ConditionalLocations = root["ConditionalLocations"] is ArrayList { Count: > 0 } rules
            ? [.. rules.Cast<object>().Select(static rule => AdvertisementAdConfig.ConditionalRule.FromHashtable(rule as Hashtable))] : ConditionalLocations;
        WarningViewAction = root.GetValue("WarningViewAction", AdvertisementAdConfig.eWarningViewAction.NONE);
        CanToggleAdvertisement = root.GetValue("CanToggleAdvertisement", false);
    }

    private static SortedDictionary<int, int> ReadCooldowns(Hashtable intervals)
    {
        var all = new SortedDictionary<int, int>();
        foreach (DictionaryEntry interval in intervals ?? new Hashtable { ["1"] = 60 })
        {
            all[NumberIn(interval.Key)] = NumberIn(interval.Value);
        }
        return all;
    }

    private static int NumberIn(object value) => int.TryParse(Convert.ToString(value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static string Renamed(string name)
    {
        if (name != OldHubName)
        {
            return name;
        }
        Devorni.LogError("Please check ListOfAdServices and change RodedNetworkHub to CrossPromo inside AdvertisementHelper.json");
        return HubName;
    }

    private static List<string> Texts(Hashtable root, string key) => root[key] is ArrayList list ? [.. list.OfType<string>()] : null;
}
