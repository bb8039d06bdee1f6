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

    /// <summary>Each time another service is asked first.</summary>
    CYCLE = 1,

    /// <summary>Always in the order of the list.</summary>
    WATERFALL = 2,
}

/// <summary>"AdvertisementHelper": whether there are advertisements, from which services, and how often. The built-in configuration has none.</summary>
public sealed class AdvertisementHelperConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "AdvertisementHelper";

    // How the service of today was called once.
    private const string OldHubName = "VORNINETWORKHUB";
    private const string HubName = "CROSSPROMO";

    private bool m_Enabled;
    private bool m_CanToggleAdvertisement;
    private bool m_AdvertisementWarningEnabled;
    private AgeGateChallengeType m_ChallengeType;
    private bool m_ExitOnAdvertisementAgeGateFail;
    private bool m_RemoveAdvertisementOnAgeGateFail;
    private bool m_AdvertisementWarningShowOnce;
    private int m_AdvertisementWarningFrequency = Defaults.AdvertisementWarningFrequency;
    private int m_TimedAdInterval = Defaults.BaseTimedAdCooldown;
    private IReadOnlyList<string> m_ListOfDisabledLocations = Defaults.ListOfDisabledLocations;
    private IReadOnlyList<string> m_ListOfEnabledTelemetryLocations = [];
    private Hashtable m_FilterActions = [];
    private bool m_CheckCacheStatusEverySession;
    private string m_PriorityType = Defaults.PriorityType;
    private double m_HourlyIntervalToCheckCacheStatus;
    private int m_AdulthoodAge = Defaults.AdulthoodAge;
    private int m_IntroAdvertisementTimeOutTime = Defaults.IntroAdvertisementTimeOutTime;
    private IReadOnlyList<AdvertisementAdConfig.ConditionalRule> m_ConditionalLocations = [];
    private AdvertisementAdConfig.eWarningViewAction m_WarningViewAction;
    private List<string> m_AdServices = [];

    // Seconds by the number of starts from which they hold.
    private SortedDictionary<int, int> _cooldownIntervals = ReadCooldowns(null);

    public override string Key => ConfigFileName;

    public override bool IsCacheEnabled => false;

    public bool Enabled => m_Enabled;

    /// <summary>The settings may offer a switch.</summary>
    public bool CanToggleAdvertisement => m_CanToggleAdvertisement;

    /// <summary>The pause between two showings; it grows with the number of starts, which may not be known when this comes.</summary>
    public int SecondsBetweenInterstitials => _cooldownIntervals.LastOrDefault(static pause => pause.Key <= (RodedNetworkTracking.Current?.TotalNbLaunch ?? 0)).Value;

    public bool AdvertisementWarningEnabled => m_AdvertisementWarningEnabled;

    public AgeGateChallengeType ChallengeType => m_ChallengeType;

    public bool ExitOnAdvertisementAgeGateFail => m_ExitOnAdvertisementAgeGateFail;

    public bool RemoveAdvertisementOnAgeGateFail => m_RemoveAdvertisementOnAgeGateFail;

    public bool AdvertisementWarningShowOnce => m_AdvertisementWarningShowOnce;

    /// <summary>At every so many attempts.</summary>
    public int AdvertisementWarningFrequency => m_AdvertisementWarningFrequency;

    public int TimedAdInterval => m_TimedAdInterval + SecondsBetweenInterstitials;

    public IReadOnlyList<string> ListOfDisabledLocations => m_ListOfDisabledLocations;

    /// <summary>Events that are an occasion as well.</summary>
    public IReadOnlyList<string> ListOfEnabledTelemetryLocations => m_ListOfEnabledTelemetryLocations;

    /// <summary>Lists of countries, by the rule that holds there.</summary>
    public Hashtable FilterActions => m_FilterActions;

    public bool CheckCacheStatusEverySession => m_CheckCacheStatusEverySession;

    public PriorityType AdPriorityType => Enum.TryParse<PriorityType>(m_PriorityType, out var priority) ? priority : PriorityType.WATERFALL;

    public double HourlyIntervalToCheckCacheStatus => m_HourlyIntervalToCheckCacheStatus;

    public int AdulthoodAge => m_AdulthoodAge;

    public int IntroAdvertisementTimeOutTime => m_IntroAdvertisementTimeOutTime;

    public IReadOnlyList<AdvertisementAdConfig.ConditionalRule> ConditionalLocations => m_ConditionalLocations;

    public AdvertisementAdConfig.eWarningViewAction WarningViewAction => m_WarningViewAction;

    /// <summary>Names of services in the order in which they are asked, in capitals.</summary>
    public IReadOnlyList<string> AdServices => m_AdServices;

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        m_Enabled = root.GetValue(nameof(Enabled), false);
        m_TimedAdInterval = root.GetValue(nameof(Defaults.BaseTimedAdCooldown), Defaults.BaseTimedAdCooldown);
        _cooldownIntervals = ReadCooldowns(root["CooldownIntervals"] as Hashtable);
        m_AdvertisementWarningEnabled = root.GetValue(nameof(AdvertisementWarningEnabled), false);
        m_ChallengeType = root.GetValue(nameof(ChallengeType), AgeGateChallengeType.Default);
        m_ExitOnAdvertisementAgeGateFail = root.GetValue(nameof(ExitOnAdvertisementAgeGateFail), false);
        m_RemoveAdvertisementOnAgeGateFail = root.GetValue(nameof(RemoveAdvertisementOnAgeGateFail), false);
        m_AdvertisementWarningShowOnce = root.GetValue(nameof(AdvertisementWarningShowOnce), false);
        m_AdvertisementWarningFrequency = root.GetValue(nameof(AdvertisementWarningFrequency), Defaults.AdvertisementWarningFrequency);
        m_AdServices = [.. (Texts(root, "ListOfAdServices") ?? ["DefaultService"]).Select(static name => Renamed(name.ToUpperInvariant()))];
        m_ListOfDisabledLocations = Texts(root, nameof(ListOfDisabledLocations)) ?? (IReadOnlyList<string>)Defaults.ListOfDisabledLocations;
        m_ListOfEnabledTelemetryLocations = Texts(root, nameof(ListOfEnabledTelemetryLocations)) ?? [];
        m_FilterActions = root[nameof(FilterActions)] as Hashtable ?? [];
        m_CheckCacheStatusEverySession = root.GetValue(nameof(CheckCacheStatusEverySession), false);
        m_PriorityType = root.GetValue(nameof(PriorityType), Defaults.PriorityType).ToUpperInvariant();
        m_HourlyIntervalToCheckCacheStatus = root.GetValue(nameof(HourlyIntervalToCheckCacheStatus), 0d);
        m_AdulthoodAge = root.GetValue(nameof(AdulthoodAge), Defaults.AdulthoodAge);
        m_IntroAdvertisementTimeOutTime = root.GetValue(nameof(IntroAdvertisementTimeOutTime), Defaults.IntroAdvertisementTimeOutTime);
        if (root[nameof(ConditionalLocations)] is ArrayList { Count: > 0 } rules)
        {
            m_ConditionalLocations = [.. rules.Cast<object>().Select(static rule => AdvertisementAdConfig.ConditionalRule.FromHashtable(rule as Hashtable))];
        }
        m_WarningViewAction = root.GetValue(nameof(WarningViewAction), AdvertisementAdConfig.eWarningViewAction.NONE);
        m_CanToggleAdvertisement = root.GetValue(nameof(CanToggleAdvertisement), false);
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

    private static class Defaults
    {
        public const int AdvertisementWarningFrequency = 1;
        public const int BaseTimedAdCooldown = 60;
        public const int AdulthoodAge = 14;
        public const int IntroAdvertisementTimeOutTime = 5;
        public const string PriorityType = nameof(Configurations.PriorityType.WATERFALL);

        // The screens for grown-ups and for purchases.
        public static readonly string[] ListOfDisabledLocations = ["Parent", "Generic_AllTabs", "Generic_Settings", "Generic_StoreBanner", "Generic_Store", "Generic_FAQ"];
    }
}
