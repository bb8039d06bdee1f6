using System.Collections.Generic;

namespace Roded.Advertising.Services;

/// <summary>An advertisement that is to be shown.</summary>
public sealed class Advertisement(string location, float rewardValue, string locationPrefix)
{
    public string Location => location;

    public string LocationPrefix => locationPrefix;

    public float RewardValue => rewardValue;

    /// <summary>Whether it is shown regardless of the pauses between advertisements.</summary>
    public bool IgnoreTimersValue { get; set; }
}

/// <summary>A request to load or to show an advertisement.</summary>
public sealed class AdRequest(Advertisement ad, AdRequest.eType type)
{
    public enum eType
    {
        NONE = 0,
        PRELOAD_AD = 1,
        PRELOAD_REWARD_AD = 2,
        SHOW_AD = 3,
        SHOW_REWARD_AD = 4,
    }

    public Advertisement Ad => ad;

    public eType Type => type;

    /// <summary>The screen from which it was asked: nothing follows a child into the next one.</summary>
    public string ViewLocation { get; set; } = "";

    public bool IsPreload => type is eType.PRELOAD_AD or eType.PRELOAD_REWARD_AD;
}

/// <summary>Requests in their order: the first is served first.</summary>
public static class AdRequestQueue
{
    private static readonly Queue<AdRequest> s_requests = new();

    public static void Add(AdRequest request) => s_requests.Enqueue(request);

    /// <summary>Null when nobody waits.</summary>
    public static AdRequest Get() => s_requests.TryDequeue(out var request) ? request : null;

    internal static void Forget() => s_requests.Clear();
}

/// <summary>The reward for watching an advertisement.</summary>
public sealed class AdRewardInfo(string currencyType, float amount, string advertisementID)
{
    public const float DEFAULT_REWARD_VALUE = 0;

    public AdRewardInfo() : this("", DEFAULT_REWARD_VALUE, "")
    {
    }

    public enum RewardResult
    {
        None = 0,
        RewardSucces = 1,
        RewardFailed = 2,
    }

    public string CurrencyType => currencyType;

    public float Amount { get; set; } = amount;

    public string AdvertisementID => advertisementID;
}
