using Newtonsoft.Json;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>What is known of the player's device. The system's backup may keep it longer than the game's own saves.</summary>
public sealed class RodedNetworkTracking
{
    public const string SaveKey = "RodedNetwork";

    /// <summary>The data of this device; null until this start has been counted.</summary>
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

    /// <summary>The number of advertisements that came without being asked for.</summary>
    public int TotalAdsSeen { get; set; }

    /// <summary>The codes of our other games on this device, with commas between them. The list is made at each start and never saved.</summary>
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
