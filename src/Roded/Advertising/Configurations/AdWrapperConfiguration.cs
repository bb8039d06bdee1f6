using System;
using System.Collections;
using System.Linq;
using Engine;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Advertising.Configurations;

/// <summary>What a service may show, and where. It comes from the server of the game's publisher, and an older answer isn't used.</summary>
public abstract class AdWrapperConfiguration : FilterableConfiguration
{
    // How it was spelled in older documents.
    private const string OldInterstitialsFirstRun = "IntersitialsFirstRun";

    private bool m_Enabled = Defaults.ENABLED;
    private string m_SDKPrimaryID = Defaults.SDK_PRIMARY_ID;
    private string m_SDKSecondaryID = Defaults.SDK_SECONDARY_ID;
    private bool m_TestModeEnabled = Defaults.TEST_MODE_ENABLED;
    private bool m_PreloadRequired = Defaults.PRELOAD_REQUIRED;
    private bool m_PreloadOnInitialize = Defaults.PRELOAD_ON_INITIALIZE;
    private bool m_UseAdvertisementButton = Defaults.USE_ADVERTISEMENT_BUTTON;
    private bool m_InterstitialsFirstRun = Defaults.INTERSTITIALS_FIRST_RUN;
    private int m_AdHandlerWaitTime = Defaults.AD_HANDLER_WAIT_TIME;
    private int m_AdHandlerCleanupTimer = Defaults.AD_HANDLER_CLEAN_TIMER;
    private int m_MinutesBeforeFirstAd = Defaults.MINUTES_BEFORE_FIRST_AD;
    private int m_SecondsBeforeFirstAdForSession = Defaults.SECONDS_BEFORE_FIRST_AD_FOR_SESSION;
    private AdConfig.AdEntry[] m_Locations = [.. Defaults.LOCATIONS];
    private string[] m_IgnoreTimeLocations = [];
    private string[] m_IgnoreFrequencies = [];
    private string[] m_Parameters = [];
    private bool m_ShowExitGate = Defaults.SHOW_EXIT_GATE;

    public override bool IsCacheEnabled => false;

    public bool Enabled => m_Enabled;

    public string SDKPrimaryID => m_SDKPrimaryID;

    public string SDKSecondaryID => m_SDKSecondaryID;

    public bool TestModeEnabled => m_TestModeEnabled;

    /// <summary>Whether an advertisement must have been loaded before it is shown.</summary>
    public bool PreloadRequired => m_PreloadRequired;

    public bool PreloadOnInitialize => m_PreloadOnInitialize;

    public bool UseAdvertisementButton => m_UseAdvertisementButton;

    /// <summary>Whether advertisements are shown in the very first session.</summary>
    public bool InterstitialsFirstRun => m_InterstitialsFirstRun;

    /// <summary>Seconds that loading, or the first picture, may take.</summary>
    public int AdHandlerWaitTime => m_AdHandlerWaitTime;

    public int AdHandlerCleanupTimer => m_AdHandlerCleanupTimer;

    /// <summary>The minutes of play, over all sessions, before the first advertisement.</summary>
    public int MinutesBeforeFirstAd => m_MinutesBeforeFirstAd;

    public int SecondsBeforeFirstAdForSession => m_SecondsBeforeFirstAdForSession;

    public AdConfig.AdEntry[] Locations => m_Locations;

    /// <summary>Places to which no pause between two showings applies.</summary>
    public string[] IgnoreTimeLocations => m_IgnoreTimeLocations;

    public string[] IgnoreFrequencies => m_IgnoreFrequencies;

    public string[] Parameters => m_Parameters;

    /// <summary>Whether the gate for grown-ups is shown, for all places of this service.</summary>
    public bool ShowExitGate => m_ShowExitGate;

    /// <summary>Adds a place. One that is there already stays as it is.</summary>
    public void AddLocation(AdConfig.AdEntry entry)
    {
        if (!m_Locations.Any(known => known.Location == entry.Location))
        {
            m_Locations = [.. m_Locations, entry];
        }
    }

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        m_Enabled = root.GetValue(Keys.ENABLED, Defaults.ENABLED);
        m_SDKPrimaryID = root.GetValue(Keys.SDK_PRIMARY_ID, Defaults.SDK_PRIMARY_ID);
        m_SDKSecondaryID = root.GetValue(Keys.SDK_SECONDARY_ID, Defaults.SDK_SECONDARY_ID);
        m_TestModeEnabled = root.GetValue(Keys.TEST_MODE_ENABLED, Defaults.TEST_MODE_ENABLED);
        m_PreloadRequired = root.GetValue(Keys.PRELOAD_REQUIRED, Defaults.PRELOAD_REQUIRED);
        m_PreloadOnInitialize = root.GetValue(Keys.PRELOAD_ON_INITIALIZE, Defaults.PRELOAD_ON_INITIALIZE);
        m_MinutesBeforeFirstAd = root.GetValue(Keys.MINUTES_BEFORE_FIRST_AD, Defaults.MINUTES_BEFORE_FIRST_AD);
        m_SecondsBeforeFirstAdForSession = root.GetValue(Keys.SECONDS_BEFORE_FIRST_AD_FOR_SESSION, Defaults.SECONDS_BEFORE_FIRST_AD_FOR_SESSION);
        m_UseAdvertisementButton = root.GetValue(Keys.USE_ADVERTISEMENT_BUTTON, Defaults.USE_ADVERTISEMENT_BUTTON);
        m_ShowExitGate = root.GetValue(Keys.SHOW_EXIT_GATE, Defaults.SHOW_EXIT_GATE);
        if (!root.ContainsKey(Keys.INTERSTITIALS_FIRST_RUN))
        {
            EngineLog.Warning("One of your AdWrapper configs (AppLovin, Chartboost, MoPub, Vungle) is using the old, incorrect spelling of 'IntersitialsFirstRun'. Please correct it to 'InterstitialsFirstRun'.");
        }
        m_InterstitialsFirstRun = root.GetValue(Keys.INTERSTITIALS_FIRST_RUN, root.GetValue(OldInterstitialsFirstRun, Defaults.INTERSTITIALS_FIRST_RUN));
        m_AdHandlerWaitTime = root.GetValue(Keys.AD_HANDLER_WAIT_TIME, Defaults.AD_HANDLER_WAIT_TIME);
        m_AdHandlerCleanupTimer = root.GetValue(Keys.AD_HANDLER_CLEAN_TIMER, Defaults.AD_HANDLER_CLEAN_TIMER);
        if (root[Keys.LOCATIONS] is ArrayList places)
        {
            m_Locations = ReadLocations(places, Texts(root, Keys.SHOW_STATIC_INTERSTITIALS_ONLY, []));
        }
        else if (root.ContainsKey(Keys.LOCATIONS) && root[Keys.LOCATIONS] is null)
        {
            m_Locations = [.. Defaults.LOCATIONS];
        }
        m_IgnoreTimeLocations = Texts(root, Keys.IGNORE_TIME_LOCATIONS, m_IgnoreTimeLocations);
        m_IgnoreFrequencies = Texts(root, Keys.IGNORE_FREQUENCIES, m_IgnoreFrequencies);
        m_Parameters = Texts(root, Keys.PARAMETERS, m_Parameters);
    }

    // In some countries only still pictures are allowed.
    private AdConfig.AdEntry[] ReadLocations(ArrayList places, string[] staticCountries)
    {
        var isStatic = staticCountries.Contains(DataServerClient.ClientCountryCode, StringComparer.OrdinalIgnoreCase);
        return
        [
            .. places.Cast<object>().Select(place => AdConfig.AdEntry.FromHashtable(place as Hashtable) with { ShowExitGate = m_ShowExitGate, EntryPoint = nameof(AdConfig.AdType.Interstitial) })
                .Select(entry => isStatic ? entry with { Type = nameof(AdConfig.AdType.Interstitial) } : entry),
        ];
    }

    private static string[] Texts(Hashtable root, string key, string[] before)
        => root[key] is ArrayList list ? [.. list.Cast<object>().Select(static item => item?.ToString() ?? "")] : before;

    public class Keys
    {
        public const string ENABLED = "Enabled";
        public const string SDK_PRIMARY_ID = "SDKPrimaryID";
        public const string SDK_SECONDARY_ID = "SDKSecondaryID";
        public const string TEST_MODE_ENABLED = "TestModeEnabled";
        public const string PRELOAD_REQUIRED = "PreloadRequired";
        public const string PRELOAD_ON_INITIALIZE = "PreloadOnInitialize";
        public const string USE_ADVERTISEMENT_BUTTON = "UseAdvertisementButton";
        public const string INTERSTITIALS_FIRST_RUN = "InterstitialsFirstRun";
        public const string AD_HANDLER_WAIT_TIME = "AdHandlerWaitTime";
        public const string AD_HANDLER_CLEAN_TIMER = "AdHandlerCleanupTimer";
        public const string MINUTES_BEFORE_FIRST_AD = "MinutesBeforeFirstAd";
        public const string SECONDS_BEFORE_FIRST_AD_FOR_SESSION = "SecondsBeforeFirstAdForSession";
        public const string LOCATIONS = "Locations";
        public const string IGNORE_TIME_LOCATIONS = "IgnoreTimeLocations";
        public const string IGNORE_FREQUENCIES = "IgnoreFrequencies";
        public const string PARAMETERS = "Parameters";
        public const string SHOW_EXIT_GATE = "ShowExitGate";
        public const string SHOW_STATIC_INTERSTITIALS_ONLY = "ShowStaticInterstitialsOnly";

        protected Keys()
        {
        }
    }

    public class Defaults
    {
        public const bool ENABLED = false;
        public const string SDK_PRIMARY_ID = "";
        public const string SDK_SECONDARY_ID = "";
        public const bool TEST_MODE_ENABLED = false;
        public const bool PRELOAD_REQUIRED = true;
        public const bool PRELOAD_ON_INITIALIZE = false;
        public const bool USE_ADVERTISEMENT_BUTTON = false;
        public const bool INTERSTITIALS_FIRST_RUN = false;
        public const int AD_HANDLER_WAIT_TIME = 10;
        public const int AD_HANDLER_CLEAN_TIMER = 30;
        public const int MINUTES_BEFORE_FIRST_AD = 0;
        public const int SECONDS_BEFORE_FIRST_AD_FOR_SESSION = 0;
        public const bool SHOW_EXIT_GATE = true;
        public const int INTERSTITIALS_TIME_INTERVAL = 0;

        public static readonly string[] ALWAYS_SHOW_LOCATIONS = [];
        public static readonly AdConfig.AdEntry[] LOCATIONS = [AdConfig.AdEntry.Empty];

        protected Defaults()
        {
        }
    }
}
