using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Audio;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>The kinds of treats of each season, their order and their prizes.</summary>
public sealed class SeasonalItemProgression : ItemProgression
{
    [Authored]
    private List<SeasonalLockedItems> m_LockedItemsByCurrency = [];

    [Authored]
    private List<SeasonalProgressionData> m_SeasonalProgressionDatas = [];

    public override int NONE => (int)eSeasonalCurrency.NONE;

    public override int LockedGroupsCount => m_LockedItemsByCurrency.Count;

    private static SeasonalID ActiveSeason => Locator.Get<SeasonalService>()?.ActiveSeasonalID ?? SeasonalID.NONE;

    public override LockedItems GetGroupByIndex(int index) => index >= 0 && index < m_LockedItemsByCurrency.Count ? m_LockedItemsByCurrency[index] : null;

    public override int GetUnlockStatus(int lockID)
        => ItemProgressionService.LoadEarned(string.Format(CharacterProgressionConfig.CHARACTER_UNLOCKS_SAVE_KEY_FORMAT, (eSeasonalCurrency)lockID), int.MaxValue);

    public AssetReference GetTreatVisualReference(eSeasonalCurrency currency) => Find(currency)?.TreatVisualReference;

    public AssetReference GetSuperTreatVFXReference(eSeasonalCurrency currency) => Find(currency)?.SuperTreatVFXReference;

    public AssetReference GetTreatEatingVisualReference(eSeasonalCurrency currency) => Find(currency)?.TreatEatingVisualReference;

    public AssetReference GetTreatEatingParticlesReference(eSeasonalCurrency currency) => Find(currency)?.TreatEatingParticlesReference;

    public string GetTreatBuffTriggerName(eSeasonalCurrency currency) => Find(currency)?.TreatBuffTriggerName;

    public string GetPayoffRevealSFX(eSeasonalCurrency currency) => Find(currency)?.PayoffRevealSFX;

    public string GetHalfwayVO(eSeasonalCurrency currency) => Find(currency)?.HalfWayVO ?? eVoiceOverData.NONE;

    public string GetFullVO(eSeasonalCurrency currency) => Find(currency)?.FullVO ?? eVoiceOverData.NONE;

    public string GetPayoffVO(eSeasonalCurrency currency) => Find(currency)?.PayoffVO ?? eVoiceOverData.NONE;

    public string GetMissingItemPromptVO(eSeasonalCurrency currency) => Find(currency)?.MissingItemPromptVO ?? eVoiceOverData.NONE;

    public string GetProgressionCompletedVO() => Find(ActiveSeason)?.ProgressionCompletedVO;

    public string GetWelcomeVO() => Find(ActiveSeason)?.WelcomeVO;

    public string GetPayoffJingle() => Find(ActiveSeason)?.PayoffJingle;

    public string GetOpenGiftSFX() => Find(ActiveSeason)?.OpenGiftSFX;

    /// <summary>When all is won it goes on, for treats to eat.</summary>
    public bool AreCurrenciesLoopable(SeasonalID season) => Find(season) is { m_LoopCurrencies: true };

    /// <summary>All that there is to win in this season is won.</summary>
    public bool IsProgressionCompleted()
    {
        var season = ActiveSeason;
        return m_LockedItemsByCurrency.TrueForAll(group => group.SeasonalID != season || HasUnlockedAllRewards(group.LockedByID));
    }

    /// <summary>The kind of treat that follows the current one: the first kind with prizes left, or else the next in turn.</summary>
    public eSeasonalCurrency GetNextCurrencyType(SeasonalID season, eSeasonalCurrency current)
    {
        if (season <= SeasonalID.GENERIC)
        {
            return eSeasonalCurrency.NONE;
        }
        var groups = m_LockedItemsByCurrency.FindAll(group => group.SeasonalID == season);
        if (groups.Find(group => !HasUnlockedAllRewards(group.LockedByID)) is { } unfinished)
        {
            return unfinished.CurrencyType;
        }
        if (groups.Count == 0 || !AreCurrenciesLoopable(season))
        {
            return eSeasonalCurrency.NONE;
        }
        var place = groups.FindIndex(group => group.CurrencyType == current);
        return groups[place < 0 ? ^1 : (place + 1) % groups.Count].CurrencyType;
    }

    public bool IsOf(SeasonalID season, eSeasonalCurrency currency) => Find(currency)?.SeasonalID == season;

    /// <param name="startNewLoop">The start of it, once; else it goes on until it is stopped.</param>
    public void PlaySuperTreatSFX(string loopTag, eSeasonalCurrency currency, bool startNewLoop)
    {
        if (AudioManager.Existing is not { } sounds || Find(currency) is not { SuperTreatSFXStart.Length: > 0 } group)
        {
            return;
        }
        if (startNewLoop)
        {
            SFX.Play(group.SuperTreatSFXStart);
        }
        else if (!sounds.IsLoopingSFXPlaying(loopTag))
        {
            sounds.PlayLoopingSFX(loopTag, null, group.SuperTreatSFXLoop, group.SuperTreatSFXEnd, 1, fadeIn: true);
        }
    }

    private SeasonalLockedItems Find(eSeasonalCurrency currency) => m_LockedItemsByCurrency.Find(group => group.CurrencyType == currency);

    private SeasonalProgressionData Find(SeasonalID season) => m_SeasonalProgressionDatas.Find(data => data.SeasonalID == season);

    /// <summary>The prizes for one kind of treat, and the look and sounds of this kind.</summary>
    [Serializable]
    public sealed class SeasonalLockedItems : LockedItems
    {
        public eSeasonalCurrency CurrencyType;
        public AssetReference TreatVisualReference;

        /// <summary>Follows a pup that has eaten one.</summary>
        public AssetReference SuperTreatVFXReference;

        public AssetReference TreatEatingVisualReference;
        public AssetReference TreatEatingParticlesReference;
        public string TreatBuffTriggerName = "";
        public SeasonalID SeasonalID;
        public string HalfWayVO = eVoiceOverData.NONE;
        public string FullVO = eVoiceOverData.NONE;
        public string PayoffVO = eVoiceOverData.NONE;

        /// <summary>The line that tells which other treats there are to find.</summary>
        public string MissingItemPromptVO = eVoiceOverData.NONE;

        public string PayoffRevealSFX = "";
        public string SuperTreatSFXStart = "";
        public string SuperTreatSFXLoop = "";
        public string SuperTreatSFXEnd = "";

        public override object SaveKey => CurrencyType;

        public override int LockedByID => (int)CurrencyType;
    }

    /// <summary>The spoken lines and sounds of one season.</summary>
    [Serializable]
    public sealed class SeasonalProgressionData
    {
        public SeasonalID SeasonalID;
        public string ProgressionCompletedVO = eVoiceOverData.NONE;
        public string WelcomeVO = eVoiceOverData.NONE;
        public string PayoffJingle = "";
        public string OpenGiftSFX = "";
        public bool m_LoopCurrencies = true;
    }
}
