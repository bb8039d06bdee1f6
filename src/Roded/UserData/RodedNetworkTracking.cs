using Newtonsoft.Json;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>What is known of a player's device. It outlives the game's own saves where the system's backup does.</summary>
public sealed class RodedNetworkTracking
{
    public const string SaveKey = "RodedNetwork";

    /// <summary>That of this device; null until it has counted this start.</summary>
    public static RodedNetworkTracking Current { get; internal set; }

    public string ProjectID { get; set; }

    /// <summary>The player's number was made in this run.</summary>
    public bool RodedIDCreated { get; set; }

    public int TotalNbInstall { get; set; }

    public int TotalNbLaunch { get; set; }

    [JsonProperty("iCloudEnabled")]
    public bool ICloudEnabled { get; set; }

    public bool ReInstall { get; set; }

    // Dates are written as in 2026-12-25.

    public string FirstTimeInstallDate { get; set; }

    public string InitialInstallDate { get; set; }

    public string ReInstallDate { get; set; }

    public bool SearchAdDataAvailable { get; set; }

    /// <summary>Those that came by themselves.</summary>
    public int TotalAdsSeen { get; set; }

    /// <summary>Codes with commas between them. Found anew at each start: what is installed here is written nowhere.</summary>
    [JsonIgnore]
    public string ListOfInstalledApps { get; set; } = "Unknown";

    public int NbDaysSinceInitialInstall { get; set; }

    public int NbDaysSinceReInstall { get; set; }

    public int TotalRewardedAdsCached { get; set; }

    public int TotalRewardedAdsViewed { get; set; }

    public int TotalRewardedAdButtonTaps { get; set; }

    public int TotalCurrencyFromRewardedAds { get; set; }

    public bool RewardedAdsEligible { get; set; }

    public static RodedNetworkTracking Read(string json)
    {
        try
        {
            return JsonConvert.DeserializeObject<RodedNetworkTracking>(json) ?? MakeNew();
        }
        catch (JsonException)
        {
            return MakeNew();
        }
    }

    public void Save() => UserDataManager.SaveString(SaveKey, Write());

    public string Write() => JsonConvert.SerializeObject(this);

    internal static RodedNetworkTracking MakeNew() => new() { ProjectID = "Unknown", RewardedAdsEligible = true };
}
