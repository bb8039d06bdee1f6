using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.RodedNetwork.Apps;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Hub;
using Roded.Saving;

using UriExtensions = Roded.RodedNetwork.Extensions.UriExtensions;

namespace Roded.RodedNetwork.Drawer;

/// <summary>On which side of the strip it says that this is advertising.</summary>
public enum eAdTextPosition
{
    LEFT = 0,
    RIGHT = 1,
}

/// <summary>"RodedNetworkDrawer": which of the maker's other games lie in the drawer of the title page, and when it comes out.</summary>
public sealed class CrossPromoConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "RodedNetworkDrawer";
    public const string DefaultLocation = "LandingPage";

    private readonly OrderedDictionary<string, CrossPromoAppData> m_AppDetails = [];
    private readonly Dictionary<string, CrossPromoLocation> m_Locations = [];

    private RodedNetworkHubCycle.eType m_CycleType;
    private int m_AppIndex;

    public override string Key => ConfigFileName;

    public bool Enabled { get; private set; } = true;

    /// <summary>The way into the game leads past the title page.</summary>
    public bool SkipLandingPage { get; private set; }

    /// <summary>A grown-up is asked before a store opens.</summary>
    public bool ShowAgeGate { get; private set; } = true;

    /// <summary>The question shows the game that was touched.</summary>
    public bool ShowAgeGateImage { get; private set; } = true;

    /// <summary>Seconds that the question tells how it was answered.</summary>
    public float AgeGateMessageDisplayDelay { get; private set; } = 1;

    /// <summary>Seconds until it comes out by itself; 0 for never.</summary>
    public float AutoOpenTime { get; private set; } = 15;

    public int StandardImageResolution { get; private set; } = 128;

    /// <summary>Seconds in which the title page comes out of the white.</summary>
    public float CrossPromoSceneFadeInTime { get; private set; } = 1;

    public string AppCampaignToken { get; private set; } = "";

    public string ProviderToken { get; private set; } = "";

    /// <summary>The shape of a screen on which the strip is as large as it was made.</summary>
    public float TrayTargetAspectRatio { get; private set; } = 1.333333f;

    public float TrayScaler { get; private set; } = 1;

    public string AdTextLocalizationKey { get; private set; } = "AD_WORD";

    /// <summary>The text for languages that have none for the key.</summary>
    public string AdText { get; private set; } = "AD";

    public string MaskImagePath { get; private set; } = "";

    public string HighlightImagePath { get; private set; } = "";

    public eAdTextPosition AdTextPosition { get; private set; }

    /// <summary>Whether the drawer stays hidden until it has pictures.</summary>
    public bool HideTrayIfNoContent { get; private set; } = true;

    /// <summary>Seconds.</summary>
    public float TrayPopUpTime { get; private set; } = 0.3f;

    public bool DisableAppButtonUntilLoaded { get; private set; }

    /// <summary>Games that the player has come last.</summary>
    public bool ReprioritizeInstalledApps { get; private set; } = true;

    public bool ShowInstalledApps { get; private set; }

    public bool AutoScrollingEnabled { get; private set; }

    /// <summary>Whether the question for grown-ups is asked only once while the drawer is there.</summary>
    public bool SuppressExitGate { get; private set; }

    public bool DestroyCrossPromoOnDisable { get; private set; } = true;

    /// <summary>The games by their codes, in the order of the strip.</summary>
    public IReadOnlyDictionary<string, CrossPromoAppData> AppDetails => m_AppDetails;

    public IReadOnlyDictionary<string, CrossPromoLocation> Locations => m_Locations;

    /// <summary>The addresses of all pictures.</summary>
    public IReadOnlyList<string> TextureUris => UriExtensions.BuildIconUris(m_AppDetails.Keys, MaskImagePath, HighlightImagePath);

    /// <summary>Null for one that isn't in it.</summary>
    public CrossPromoAppData this[string acronym] => acronym is null ? null : m_AppDetails.GetValueOrDefault(acronym);

    /// <summary>Lets another begin the next time.</summary>
    public void SaveAppCycleSettings()
    {
        if (m_CycleType == RodedNetworkHubCycle.eType.ResumeCycle)
        {
            m_AppIndex = m_AppDetails.Count > 0 ? (m_AppIndex + 1) % m_AppDetails.Count : m_AppIndex + 1;
        }
        SaveManager.Existing?.Save(Keys.APP_POSITION_SAVE_KEY, m_AppIndex, allowICloud: true);
    }

    /// <summary>Adds places, which keep their counts. Known places that are no longer named stay.</summary>
    public void AddLocationEntries(Hashtable hashtable)
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        foreach (DictionaryEntry entry in hashtable)
        {
            if (entry is { Key: string name, Value: Hashtable values })
            {
                m_Locations[name] = CrossPromoLocation.FromHashtable(values, m_Locations.GetValueOrDefault(name));
            }
        }
    }

    // Each reading lets the next app begin, so none is for nothing.
    public override void ApplyOverrides(JsonFile file, Hashtable overrides)
    {
        if (overrides is { Count: > 0 })
        {
            base.ApplyOverrides(file, overrides);
        }
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }
        var root = file.Values;
        Enabled = root.GetValue("Enabled", true);
        SkipLandingPage = root.GetValue("SkipLandingPage", false);
        // If the document doesn't say it, there is a gate, and no empty tray.
        ShowAgeGate = root.GetValue("ShowAgeGate", true);
        ShowAgeGateImage = root.GetValue("ShowAgeGateImage", true);
        AgeGateMessageDisplayDelay = root.GetValue("AgeGateMessageDisplayDelay", 1f);
        AutoOpenTime = root.GetValue("AutoOpenTime", 15f);
        StandardImageResolution = root.GetValue("StandardImageResolution", 128);
        CrossPromoSceneFadeInTime = root.GetValue("CrossPromoSceneFadeInTime", 1f);
        AppCampaignToken = root.GetValue("AppCampaignToken", "");
        ProviderToken = root.GetValue("ProviderToken", "");
        TrayTargetAspectRatio = root.GetValue("TrayTargetAspectRatio", 1.333333f);
        TrayScaler = root.GetValue("TrayScaler", 1f);
        AdTextLocalizationKey = root.GetValue("AdTextLocalizationKey", "AD_WORD");
        AdText = root.GetValue("AdText", "AD");
        MaskImagePath = root.GetValue("Mask", "");
        HighlightImagePath = root.GetValue("Highlight", "");
        AdTextPosition = root.GetValue("AdTextPosition", eAdTextPosition.LEFT);
        HideTrayIfNoContent = root.GetValue("HideTrayIfNoContent", true);
        TrayPopUpTime = root.GetValue("TrayPopUpTime", 0.3f);
        DisableAppButtonUntilLoaded = root.GetValue("DisableAppButtonUntilLoaded", false);
        ReprioritizeInstalledApps = root.GetValue("ReprioritizeInstalledApps", true);
        ShowInstalledApps = root.GetValue("ShowInstalledApps", false);
        AutoScrollingEnabled = root.GetValue("AutoScrollingEnabled", true);
        SuppressExitGate = root.GetValue("SuppressExitGateOnSuccess", true);
        DestroyCrossPromoOnDisable = root.GetValue("DestroyCrossPromoOnDisable", true);
        m_CycleType = RodedNetworkHubCycle.CycleType(root.GetValue("CycleType", nameof(RodedNetworkHubCycle.eType.NoCycle)));
        AddLocationEntries(root.GetValue<Hashtable>("Locations", null) ?? []);
        ChooseApps(root.GetValue<ArrayList>("AppDetails", null) ?? [], root.GetValue("MaxNbIconToShow", 0));
    }

    private void ChooseApps(ArrayList candidates, int most)
    {
        m_AppDetails.Clear();
        foreach (var app in candidates.OfType<string>())
        {
            if ((ShowInstalledApps || !AppFilter.IsAppInstalled(app)) && RodedNetworkDistributionUtility.IsAppAvailable(app)
                && (most == 0 || m_AppDetails.Count < most) && RodedNetworkCreativesConfiguration.GetAppMetadata(app) is not null)
            {
                m_AppDetails[app] = new CrossPromoAppData(app);
            }
        }
        if (m_AppDetails.Count > 0)
        {
            var apps = m_AppDetails.Keys.ToList();
            // Stable: among themselves they keep their order.
            FilterAppsByCycleType(ReprioritizeInstalledApps ? [.. apps.OrderBy(AppFilter.IsAppInstalled)] : apps);
        }
    }

    // Begins with the one whose turn it is, and puts the pinned one into its place.
    private void FilterAppsByCycleType(List<string> apps)
    {
        m_AppIndex = m_CycleType switch
        {
            RodedNetworkHubCycle.eType.ResumeCycle => SaveManager.Existing?.Load(Keys.APP_POSITION_SAVE_KEY, m_AppIndex) ?? m_AppIndex,
            RodedNetworkHubCycle.eType.SessionCycle => (m_AppIndex + 1) % apps.Count,
            _ => 0,
        };
        m_AppIndex = m_AppIndex >= 0 && m_AppIndex < apps.Count ? m_AppIndex : 0;
        var reordered = apps.Skip(m_AppIndex).Concat(apps.Take(m_AppIndex)).ToList();
        RodedNetworkHubCampaignConfiguration.Pin(reordered, RodedNetworkSettings.Current.PinnedApp);
        var details = m_AppDetails.ToDictionary();
        m_AppDetails.Clear();
        foreach (var app in reordered)
        {
            m_AppDetails[app] = details[app];
        }
    }

    public static class Keys
    {
        public const string APP_POSITION_SAVE_KEY = "RodedNetworkDrawerAppPosition";
    }
}
