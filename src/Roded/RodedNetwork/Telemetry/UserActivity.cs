using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Frame;
using Roded.Downloads.Requests;

namespace Roded.RodedNetwork.Telemetry;

/// <summary>Collects the events of the popup with the maker's other games, and sends them when it closes.</summary>
public static class UserActivity
{
    public const string OpenReason = "open_reason";
    public const string IconButtonTapped = "icon_button_tapped";
    public const string EntryPoint = "entry_point";
    public const string EntryPointDetails = "entry_point_details";
    public const string NbIconsDisplayed = "nb_icons_displayed";
    public const string HubType = "hub_type";
    public const string CloseReason = "close_reason";
    public const string TotalDuration = "total_duration";
    public const string NBDownloadTapped = "nb_download_tapped";
    public const string ListGamesDisplayed = "list_games_displayed";
    public const string ListCreativesDisplayed = "list_creatives_displayed";
    public const string ListDownloadTapped = "list_download_tapped";
    public const string ListCreativeTapped = "list_creatives_tapped";
    public const string NBIconsTappedOwned = "nb_icons_tapped_owned";
    public const string ConnectionStatus = "connection_status";
    public const string ConnectionType = "connection_type";
    public const string AppName = "app_name";
    public const string AppPosition = "app_postion";
    public const string VideoSkippedTime = "video_skipped_after";
    public const string StoreActionType = "cross_promo_type";
    public const string ButtonAnimation = "button_animation";
    public const string CampaignName = "campaign_name";
    public const string EarlyConceptResponse = "early_concept_response";
    public const string CreativeFormat = "creative_format";
    public const string POSITION_NUMBER_SESSION = "position_number_session";
    public const string POSITION_GAME_TAPPED = "position_game_tapped";
    public const string LoadedFromCache = "loaded_from_cache";
    public const string ResponseTime = "response_time";
    public const string DownloadTime = "download_time";
    public const string KBTransferred = "KB_size";
    public const string KBps = "KB_speed";
    public const string ServingInfo = "serving_info";
    public const string Unknown = "Unknown";
    public const string NoTap = "NoTap";

    // A name ends with its size and its kind, as in ABC_Video_720p.mp4.
    private const int PiecesOfNameWithFormat = 4;

    private static readonly List<string> m_CampaignTokens = [];
    private static readonly OrderedDictionary<string, string> m_CreativesTapped = [];
    private static readonly OrderedDictionary<string, string> m_CreativesDisplayed = [];
    private static readonly Dictionary<string, string> m_HubTelemetry = [];
    private static readonly List<string> m_HubButtonAppsTappedPosition = [];
    private static int m_SessionInterstitialCount;

    public static string ListOfInstalledApps => RodedNetworkService.IsReady ? RodedNetworkService.UserTelemetry.ListOfInstalledApps ?? "" : "";

    public static void AddToHubTelemery(string key, string value) => m_HubTelemetry[key] = value;

    /// <summary>Null when nobody has said it.</summary>
    public static string GetValueForKey(string key) => m_HubTelemetry.GetValueOrDefault(key);

    public static void PromptStore(string campaignToken) => m_CampaignTokens.Add(campaignToken);

    /// <summary>Only the last tap counts.</summary>
    public static void CreativesTapped(string iconName, string assetName)
    {
        m_CreativesTapped.Clear();
        m_CreativesTapped[iconName] = assetName;
    }

    public static void CreativesDisplayed(string creativeName, string assetName, bool clear)
    {
        if (clear)
        {
            m_CreativesDisplayed.Clear();
        }
        m_CreativesDisplayed[creativeName] = assetName;
    }

    public static void AddHubButtonAppTappedPosition(string position) => m_HubButtonAppsTappedPosition.Add(position);

    public static string GetCurrentSessionInterstitialCount() => Text(m_SessionInterstitialCount);

    /// <summary>How the picture or film came here; null for one that was here already.</summary>
    public static void SetCDNAnalytics(CachedDownloadRequest request)
    {
        m_HubTelemetry[KBTransferred] = Text(request?.KBsDownloaded ?? 0);
        m_HubTelemetry[KBps] = Text(request?.DataTransferSpeed ?? 0);
        m_HubTelemetry[DownloadTime] = Text(request?.DownloadTime ?? 0);
        m_HubTelemetry[ServingInfo] = request?.SeverInfo ?? "Local";
        m_HubTelemetry[ResponseTime] = Text(request?.ResponseTime ?? 0);
        m_HubTelemetry[LoadedFromCache] = (request?.LoadedFromCache ?? true).ToString();
    }

    public static void OpenHub()
    {
        CountIcons();
        Log(nameof(OpenHub), OpenReason, IconButtonTapped, ButtonAnimation, NbIconsDisplayed, EntryPoint, EntryPointDetails, HubType);
    }

    public static void OpenInterstitial()
    {
        m_SessionInterstitialCount++;
        CountIcons();
        Log(nameof(OpenInterstitial), OpenReason, IconButtonTapped, NbIconsDisplayed, EntryPoint, EntryPointDetails, HubType);
    }

    public static void CloseInterstitial()
    {
        Summarize(RemoveCreativeFormat);
        m_HubTelemetry[POSITION_NUMBER_SESSION] = Text(m_SessionInterstitialCount);
        Log(nameof(CloseInterstitial), NBIconsTappedOwned, CreativeFormat, EntryPoint, EntryPointDetails, HubType, CloseReason, TotalDuration, NBDownloadTapped, ListGamesDisplayed,
            ListCreativesDisplayed, ListDownloadTapped, ListCreativeTapped, CampaignName, ConnectionStatus, ConnectionType, POSITION_NUMBER_SESSION, LoadedFromCache, ResponseTime, DownloadTime,
            KBTransferred, KBps, ServingInfo);
        Clear();
    }

    public static void CloseHub()
    {
        Summarize(static names => names);
        CountIcons();
        m_HubTelemetry[POSITION_GAME_TAPPED] = Join(m_HubButtonAppsTappedPosition, NoTap);
        Log(nameof(CloseHub), NBIconsTappedOwned, IconButtonTapped, ButtonAnimation, EntryPoint, EntryPointDetails, HubType, CloseReason, TotalDuration, NbIconsDisplayed, NBDownloadTapped,
            ListGamesDisplayed, ListCreativesDisplayed, ListDownloadTapped, ListCreativeTapped, CampaignName, POSITION_GAME_TAPPED, ConnectionStatus, ConnectionType);
        Clear();
        m_HubButtonAppsTappedPosition.Clear();
    }

    /// <summary>Called when a game was touched.</summary>
    public static void TapCTAVNHub()
    {
        ListCreatives(static names => names);
        CountIcons();
        Log(nameof(TapCTAVNHub), OpenReason, IconButtonTapped, EntryPoint, HubType, AppName, AppPosition, ListDownloadTapped, ListCreativesDisplayed, ListCreativeTapped, ListGamesDisplayed,
            NbIconsDisplayed, NBIconsTappedOwned, ButtonAnimation);
    }

    internal static int CountOwned(IEnumerable<string> tapped) => ListOfInstalledApps.Split(',').Count(tapped.Contains);

    internal static string Join(IEnumerable<string> texts, string none) => string.Join(',', texts) is { Length: > 0 } all ? all : none;

    private static void Summarize(Func<IEnumerable<string>, IEnumerable<string>> treat)
    {
        ListCreatives(treat);
        m_HubTelemetry[CampaignName] = Join(m_CampaignTokens, NoTap);
        m_HubTelemetry.TryAdd(EarlyConceptResponse, "N/A");
        m_HubTelemetry.TryAdd(CloseReason, "Play");
    }

    private static void ListCreatives(Func<IEnumerable<string>, IEnumerable<string>> treat)
    {
        m_HubTelemetry[ListDownloadTapped] = Join(m_CreativesTapped.Keys, NoTap);
        m_HubTelemetry[NBIconsTappedOwned] = Text(CountOwned(m_CreativesTapped.Keys));
        m_HubTelemetry[ListGamesDisplayed] = Join(m_CreativesDisplayed.Keys, Unknown);
        m_HubTelemetry[ListCreativesDisplayed] = m_CreativesDisplayed.Count == 0 ? Unknown : string.Join(',', treat(m_CreativesDisplayed.Values));
        m_HubTelemetry[ListCreativeTapped] = m_CreativesTapped.Count == 0 ? NoTap : string.Join(',', treat(m_CreativesTapped.Values));
    }

    private static void CountIcons() => m_HubTelemetry[NbIconsDisplayed] = Text(m_CreativesDisplayed.Count);

    // Removes size and format from the names, as these are told separately.
    private static List<string> RemoveCreativeFormat(IEnumerable<string> names)
    {
        var plain = new List<string>();
        foreach (var pieces in names.Select(static name => (name ?? "").Split('_', '.').ToList()).Where(static pieces => pieces.Count >= PiecesOfNameWithFormat))
        {
            var (size, kind) = (pieces[^2], pieces[^1]);
            if (size.Length > 0 && kind.Length > 0)
            {
                pieces.Remove(kind);
                pieces.Remove(size);
            }
            plain.Add(string.Join('_', pieces));
            m_HubTelemetry[CreativeFormat] = $"{size}.{kind}";
        }
        return plain;
    }

    private static void Log(string eventName, params ReadOnlySpan<string> keys)
    {
        var properties = new Dictionary<string, string>();
        foreach (var key in keys)
        {
            properties[key] = m_HubTelemetry.GetValueOrDefault(key, Unknown);
        }
        RodedNetworkTelemetry.Log(eventName, properties);
    }

    private static void Clear()
    {
        m_HubTelemetry.Clear();
        m_CreativesTapped.Clear();
        m_CreativesDisplayed.Clear();
        m_CampaignTokens.Clear();
    }

    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        Clear();
        m_HubButtonAppsTappedPosition.Clear();
        m_SessionInterstitialCount = 0;
    }
}
