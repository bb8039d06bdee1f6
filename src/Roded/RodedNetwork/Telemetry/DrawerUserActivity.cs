using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Frame;

namespace Roded.RodedNetwork.Telemetry;

/// <summary>Collects the events of the drawer with the maker's other games, and sends them when it closes.</summary>
public static class DrawerUserActivity
{
    public const string EntryPoint = "entry_point";
    public const string NbIconsTapped = "nb_icons_tapped";
    public const string ListIconsTapped = "list_icons_tapped";
    public const string ListIconsTappedDetails = "list_icons_tapped_details";
    public const string CampaignName = "campaign_name";
    public const string NbIconsTappedOwned = "nb_icons_tapped_owned";
    public const string Duration = "duration";
    public const string CloseReason = "close_reason";
    public const string DrawerDisplayed = "drawer_displayed";
    public const string ConnectionStatus = "connection_status";
    public const string ConnectionType = "connection_type";
    public const string AppName = "app_name";
    public const string AppNameDetails = "app_name_details";
    public const string NbIconsDisplayed = "nb_icons_displayed";
    public const string ListIconsDisplayed = "list_icons_displayed";
    public const string AppPosition = "app_position";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string NbAppsOwned = "nb_apps_owned";
    public const string EarlyConceptResponse = "early_concept_response";
    public const string POSITION_GAME_TAPPED = "position_game_tapped";
    public const string NoTap = "NoTap";
    public const string NoApps = "NoApps";

    private static readonly Dictionary<string, string> m_DrawerTelemetry = [];
    private static readonly OrderedDictionary<string, string> m_IconsTapped = [];
    private static readonly List<string> m_CampaignTokens = [];
    private static readonly List<string> m_DrawerAppsTappedPosition = [];

    public static string ListOfInstalledApps => UserActivity.ListOfInstalledApps;

    public static void AddTelemetry(string key, string value) => m_DrawerTelemetry[key] = value;

    /// <summary>Only the last tap counts.</summary>
    public static void IconTapped(string appAcronym, string fileName)
    {
        m_IconsTapped.Clear();
        m_IconsTapped[appAcronym] = fileName;
    }

    public static void PromptStore(string campaignToken) => m_CampaignTokens.Add(campaignToken);

    public static void AddDrawerAppTappedPosition(string position) => m_DrawerAppsTappedPosition.Add(position);

    /// <summary>Called when the drawer opens.</summary>
    public static void OpenVNDrawer()
    {
        if (!m_DrawerTelemetry.ContainsKey(ListIconsDisplayed))
        {
            SetNoIcons();
        }
        CountAppsOwned();
        Log(nameof(OpenVNDrawer), EntryPoint, ListIconsDisplayed, NbIconsDisplayed, NbAppsOwned);
    }

    /// <summary>A store is about to open.</summary>
    public static void OpenVNPromptDrawer()
    {
        m_DrawerTelemetry[AppCurrentlyInstalled] = m_DrawerTelemetry.GetValueOrDefault(AppName) is { Length: > 0 } app && ListOfInstalledApps.Contains(app, StringComparison.Ordinal) ? "true" : "false";
        Log(nameof(OpenVNPromptDrawer), EntryPoint, AppName, AppNameDetails, AppPosition, ListIconsDisplayed, NbIconsDisplayed, AppCurrentlyInstalled);
    }

    /// <summary>The title page is left.</summary>
    public static void CloseVNLandingPage()
    {
        m_DrawerTelemetry[POSITION_GAME_TAPPED] = UserActivity.Join(m_DrawerAppsTappedPosition, NoTap);
        m_DrawerTelemetry[NbIconsTapped] = Text(m_IconsTapped.Count);
        m_DrawerTelemetry[ListIconsTapped] = UserActivity.Join(m_IconsTapped.Keys, NoTap);
        m_DrawerTelemetry[ListIconsTappedDetails] = UserActivity.Join(m_IconsTapped.Values, NoTap);
        m_DrawerTelemetry[CampaignName] = UserActivity.Join(m_CampaignTokens, NoTap);
        m_DrawerTelemetry[NbIconsTappedOwned] = Text(UserActivity.CountOwned(m_IconsTapped.Keys));
        CountAppsOwned();
        m_DrawerTelemetry.TryAdd(CloseReason, "Play");
        m_DrawerTelemetry.TryAdd(EarlyConceptResponse, "N/A");
        m_DrawerTelemetry.TryAdd(Duration, "0");
        m_DrawerTelemetry.TryAdd(DrawerDisplayed, "false");
        if (!m_DrawerTelemetry.ContainsKey(ListIconsDisplayed) || m_DrawerTelemetry[DrawerDisplayed] == "false")
        {
            SetNoIcons();
        }
        RodedNetworkTelemetry.SetConnectionStatus(m_DrawerTelemetry);
        Log("CloseLandingPage", EntryPoint, NbIconsTapped, ListIconsDisplayed, NbIconsDisplayed, NbAppsOwned, ListIconsTapped, ListIconsTappedDetails, CampaignName, NbIconsTappedOwned,
            Duration, DrawerDisplayed, CloseReason, EarlyConceptResponse, POSITION_GAME_TAPPED, ConnectionStatus, ConnectionType);
        Forget();
    }

    private static void SetNoIcons() => (m_DrawerTelemetry[ListIconsDisplayed], m_DrawerTelemetry[NbIconsDisplayed]) = (NoApps, "0");

    // Only the number is told: the names would say what else a family has.
    private static void CountAppsOwned() => m_DrawerTelemetry[NbAppsOwned] = Text(ListOfInstalledApps.Split(',', StringSplitOptions.RemoveEmptyEntries).Length);

    // Values that aren't set are left out.
    private static void Log(string eventName, params ReadOnlySpan<string> keys)
    {
        var properties = new Dictionary<string, string>();
        foreach (var key in keys)
        {
            if (m_DrawerTelemetry.TryGetValue(key, out var value))
            {
                properties[key] = value;
            }
        }
        RodedNetworkTelemetry.Log(eventName, properties);
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        m_IconsTapped.Clear();
        m_DrawerTelemetry.Clear();
        m_CampaignTokens.Clear();
        m_DrawerAppsTappedPosition.Clear();
    }
}
