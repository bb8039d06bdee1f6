namespace Roded.Advertising.Services;

/// <summary>Something to load or to show, and from which screen it was asked: nothing follows a child into the next one.</summary>
public sealed record AdRequest(AdRequest.eType Type, string Location, float RewardValue, string LocationPrefix, bool IgnoreTimers, string ViewLocation)
{
    public enum eType
    {
        NONE = 0,
        PRELOAD_AD = 1,
        PRELOAD_REWARD_AD = 2,
        SHOW_AD = 3,
        SHOW_REWARD_AD = 4,
    }

    public bool IsPreload => Type is eType.PRELOAD_AD or eType.PRELOAD_REWARD_AD;
}

/// <summary>What somebody gets for looking.</summary>
public sealed record AdRewardInfo(string CurrencyType, float Amount, string AdvertisementID)
{
    public enum RewardResult
    {
        None = 0,
        RewardSucces = 1,
        RewardFailed = 2,
    }
}
