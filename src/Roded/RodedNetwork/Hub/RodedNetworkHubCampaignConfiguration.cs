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
using Roded.Saving;

namespace Roded.RodedNetwork.Hub;

/// <summary>"RodedNetworkHubCampaign": which of the maker's other games are shown where, and in which order.</summary>
public sealed class RodedNetworkHubCampaignConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "RodedNetworkHubCampaign";

    private const int PinnedPlace = 4;

    private static readonly List<string> _validCampaigns = ["Hub", "Interstitial"];

    private bool m_RePrioritizeInstalledApps = true;
    private bool m_ShowInstalledApps;

    public override string Key => ConfigFileName;

    public IReadOnlyList<LocationEntry> Locations { get; private set; } = [];

    public AppMetadata GetAppMetadata(string appName) => RodedNetworkCreativesConfiguration.GetAppMetadata(appName);

    /// <summary>Moves those that the player has to the end, or takes them away, with those that may not be shown here.</summary>
    public static List<string> FilterApps(List<string> apps, RodedNetworkHubCampaignConfiguration configuration)
    {
        ArgumentNullException.ThrowIfNull(apps);
        ArgumentNullException.ThrowIfNull(configuration);
        foreach (var app in apps.ToArray())
        {
            if (AppFilter.IsAppInstalled(app))
            {
                if (configuration.m_RePrioritizeInstalledApps)
                {
                    apps.Remove(app);
                    apps.Add(app);
                }
                if (!configuration.m_ShowInstalledApps)
                {
                    apps.Remove(app);
                }
            }
            if (!RodedNetworkDistributionUtility.IsAppAvailable(app))
            {
                apps.Remove(app);
            }
        }
        Pin(apps, RodedNetworkSettings.Current.PinnedApp);
        return apps;
    }

    /// <summary>Moves an app to the fifth place, or to the end of a shorter list.</summary>
    public static void Pin(List<string> apps, string pinned)
    {
        ArgumentNullException.ThrowIfNull(apps);
        if (apps.Remove(pinned))
        {
            apps.Insert(Math.Min(apps.Count, PinnedPlace), pinned);
        }
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }
        m_RePrioritizeInstalledApps = file.Values.GetValue(Keys.REPRIORITIZE_INSTALLED_APPS, true);
        m_ShowInstalledApps = file.Values.GetValue(Keys.SHOW_INSTALLED_APPS, false);
        Locations = [.. file.InOrder(Keys.CAMPAIGNS)
            .Where(static campaign => campaign.Value is Hashtable && _validCampaigns.Contains(campaign.Key) && RodedNetworkDistributionUtility.IsAppAvailable(campaign.Key))
            .Select(campaign => LocationEntry.FromHashtable((Hashtable)campaign.Value, this, campaign.Key))];
    }

    public static class Keys
    {
        public const string CAMPAIGNS = "Campaigns";
        public const string REPRIORITIZE_INSTALLED_APPS = "ReprioritizeInstalledApps";
        public const string SHOW_INSTALLED_APPS = "ShowInstalledApps";
    }

    /// <summary>One campaign: its places, its apps, and whose turn it is.</summary>
    public sealed class LocationEntry
    {
        public const string CampaignIndexSaveKey = "{0}_RODED_NETWORK_CAMPAIGN_INDEX";

        private RodedNetworkHubCycle.eType m_CycleType;

        /// <summary>Codes of apps.</summary>
        public List<string> Apps { get; private init; } = [];

        /// <summary>"HubButton" stands for every button.</summary>
        public IReadOnlyList<string> Locations { get; private init; } = [];

        public string Type { get; private init; } = "";

        /// <summary>0 for any number.</summary>
        public int MaxNbIconToShow { get; private init; }

        /// <summary>Whether the question for grown-ups is asked only once while the popup is open.</summary>
        public bool SuppressExitGate { get; private init; }

        public int AppIndex { get; private set; }

        private string SaveKey => string.Format(System.Globalization.CultureInfo.InvariantCulture, CampaignIndexSaveKey, Type);

        public static LocationEntry FromHashtable(Hashtable values, RodedNetworkHubCampaignConfiguration configuration, string type)
        {
            ArgumentNullException.ThrowIfNull(values);
            var most = values.GetValue(Keys.MAX_NB_ICON_TO_SHOW, 0);
            var apps = !values.ContainsKey(Keys.APPS) ? [] : FilterApps(values[Keys.APPS] is ArrayList list ? [.. list.OfType<string>()] : ["Default"], configuration);
            var entry = new LocationEntry
            {
                Type = type,
                Locations = [.. (values[Keys.LOCATIONS] as ArrayList ?? []).OfType<string>()],
                Apps = most > 0 ? [.. apps.Take(most)] : apps,
                MaxNbIconToShow = most,
                SuppressExitGate = values.GetValue(Keys.SUPPRESS_EXIT_GATE, true),
                m_CycleType = RodedNetworkHubCycle.CycleType(values.GetValue(Keys.CYCLE_TYPE, nameof(RodedNetworkHubCycle.eType.ResumeCycle))),
            };
            entry.LoadAppCyclePosition();
            return entry;
        }

        public void LoadAppCyclePosition()
        {
            var saved = m_CycleType == RodedNetworkHubCycle.eType.ResumeCycle ? SaveManager.Existing?.Load(SaveKey, AppIndex) ?? 0 : 0;
            AppIndex = saved >= 0 && saved < Apps.Count ? saved : 0;
        }

        /// <summary>Lets the next one be first.</summary>
        public void SaveAppCyclePosition()
        {
            if (m_CycleType == RodedNetworkHubCycle.eType.NoCycle)
            {
                AppIndex = 0;
                return;
            }
            SetNextIndex();
            if (m_CycleType == RodedNetworkHubCycle.eType.ResumeCycle)
            {
                SaveManager.Existing?.Save(SaveKey, AppIndex, allowICloud: true);
            }
        }

        public void SetNextIndex() => AppIndex = Apps.Count > 0 ? (AppIndex + 1) % Apps.Count : AppIndex + 1;

        /// <summary>The app whose turn it is; null if there is none.</summary>
        public string GetApp()
        {
            AppIndex = AppIndex < Apps.Count ? AppIndex : 0;
            return Apps.ElementAtOrDefault(AppIndex);
        }

        public static class Keys
        {
            public const string LOCATIONS = "Locations";
            public const string APPS = "Apps";
            public const string MAX_NB_ICON_TO_SHOW = "MaxNbIconToShow";
            public const string CYCLE_TYPE = "CycleType";
            public const string SUPPRESS_EXIT_GATE = "SuppressExitGateOnSuccess";
        }
    }
}
