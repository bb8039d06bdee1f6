using System;
using System.Globalization;
using Roded.Advertising.Helpers;
using Roded.Advertising.Services;
using Roded.Analytics;
using Roded.Analytics.Amplitude;
using Roded.Debugging;
using Roded.Downloads.Requests;
using Roded.FrameHooks;
using Roded.RodedNetwork.Hub;
using Roded.RodedNetwork.Telemetry;
using Roded.Saving;
using Roded.UserData;

namespace Roded.RodedNetwork;

public interface IRodedNetworkUser;

/// <summary>Keeps the record of a player's device, and tells telemetry of it.</summary>
public sealed class RodedNetworkUser : IRodedNetworkUser
{
    public const string TelemetrySaveKey = RodedNetworkTracking.SaveKey;

    private const string FirstInstallKey = "RodedNetworkFirstInstall";
    private const string Tag = "VNW";
    private const float SecondsToLaunchEvent = 2;

    private readonly RodedNetworkTracking m_UserTelemetry;

    public RodedNetworkUser()
    {
        Devorni.LogNative(Tag, "Loading SaveData from KeyChain");
        var text = UserDataManager.LoadString(TelemetrySaveKey);
        if (string.IsNullOrEmpty(text))
        {
            m_UserTelemetry = RodedNetworkTracking.MakeNew();
            SaveTelemetry();
        }
        else
        {
            m_UserTelemetry = RodedNetworkTracking.Read(text);
        }
    }

    public RodedNetworkTracking UserTelemetry => m_UserTelemetry;

    public string PlayerTierByLocale => PlayerDefinition.CountryTierByLocale;

    /// <summary>Always the lowest tier, as there is nothing to buy.</summary>
    public string PlayerSpendingTier => "P00";

    private static string Today => RodedNetworkTelemetry.Today;

    public void InitializeUserTelemetry(string projectID)
    {
        m_UserTelemetry.ProjectID = projectID;
        AdvertisementHelper.AdvertisementsReady += OnAdvertisementsReady;
        RodedTelemetry.OnAttributionTokenReceived += RodedNetworkTelemetry.PostAttributionTokenEvent;
        LoadTelemetryData();
        SaveTelemetry();
    }

    public void SaveTelemetry() => m_UserTelemetry.Save();

    public void BuildUserProperties()
    {
        // Only the number is told: the names would say what else a family has.
        if (m_UserTelemetry.ListOfInstalledApps is { Length: > 0 } apps)
        {
            SetUserProperty("nb_app_current", Text(apps.Split(',').Length));
        }
        if (!string.IsNullOrEmpty(m_UserTelemetry.ProjectID))
        {
            SetUserProperty("project_name", m_UserTelemetry.ProjectID);
        }
        if (AmplitudeWrapper.PlayerId is { Length: > 0 } id)
        {
            SetUserProperty("roded_id", id);
        }
        SetUserProperty("NB_DAYS_SINCE_INITIAL_INSTALL", Text(m_UserTelemetry.NbDaysSinceInitialInstall));
        SetUserProperty("NB_DAYS_SINCE_REINSTALL", Text(m_UserTelemetry.NbDaysSinceReInstall));
        SetUserProperty("total_ads_seen", Text(m_UserTelemetry.TotalAdsSeen));
        SetUserProperty("app_orientation", RodedNetworkTelemetry.GetIsLandscape() ? "Landscape" : "Portrait");
        SaveTelemetry();
    }

    public void LogInitEvents()
    {
        RodedNetworkTelemetry.LogInstall();
        DelayCall.BySeconds(SecondsToLaunchEvent, LogLaunch);
    }

    public void SetUserProperty(string key, string value) => RodedTelemetry.SetUserProperty(key, value);

    private static void LogLaunch()
    {
        RodedNetworkTelemetry.Launch();
        ResumeLaunch.Init();
    }

    private void LoadTelemetryData()
    {
        // This record may outlive the game's saves: then it is installed once more.
        var saves = SaveManager.Instance;
        if (!saves.ContainsKey(FirstInstallKey))
        {
            saves.Save(FirstInstallKey, true);
            m_UserTelemetry.TotalNbInstall++;
        }
        if (IsUnknown(m_UserTelemetry.InitialInstallDate))
        {
            m_UserTelemetry.InitialInstallDate = Today;
        }
        if (IsUnknown(m_UserTelemetry.FirstTimeInstallDate))
        {
            m_UserTelemetry.FirstTimeInstallDate = m_UserTelemetry.TotalNbInstall < 2 ? m_UserTelemetry.InitialInstallDate : Today;
        }
        if (saves.IsFirstLaunch && m_UserTelemetry.TotalNbInstall > 1)
        {
            m_UserTelemetry.ReInstallDate = Today;
        }
        LogDate(nameof(RodedNetworkTracking.InitialInstallDate), m_UserTelemetry.InitialInstallDate);
        LogDate(nameof(RodedNetworkTracking.FirstTimeInstallDate), m_UserTelemetry.FirstTimeInstallDate);
        LogDate(nameof(RodedNetworkTracking.ReInstallDate), m_UserTelemetry.ReInstallDate);
        m_UserTelemetry.NbDaysSinceInitialInstall = DaysSince(m_UserTelemetry.FirstTimeInstallDate) ?? m_UserTelemetry.NbDaysSinceInitialInstall;
        m_UserTelemetry.NbDaysSinceReInstall = DaysSince(m_UserTelemetry.ReInstallDate) ?? m_UserTelemetry.NbDaysSinceReInstall;
        m_UserTelemetry.TotalNbLaunch++;
        m_UserTelemetry.ICloudEnabled = saves.IsCloudEnabled;
    }

    private void OnAdvertisementsReady() => AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdSeenByUser);

    private void OnAdSeenByUser(AdStatusListener listener)
    {
        if (listener.Status == AdvertisementServiceStatus.AdDisplayed && RodedNetworkHubWrapper.HubTrigger == RodedNetworkHubWrapper.eHubTrigger.AUTOMATIC)
        {
            m_UserTelemetry.TotalAdsSeen++;
            SetUserProperty("total_ads_seen", Text(m_UserTelemetry.TotalAdsSeen));
            SaveTelemetry();
        }
    }

    private static void LogDate(string name, string date)
    {
        if (!string.IsNullOrEmpty(date))
        {
            Devorni.LogNative(Tag, $"{name} {date}");
        }
    }

    private static bool IsUnknown(string date) => string.IsNullOrEmpty(date) || date.Equals("UNKNOWN", StringComparison.OrdinalIgnoreCase);

    private static int? DaysSince(string date)
        => DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? (Timestamp.GetDateTime() - day).Days : null;

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
