using System;
using Engine.Assets;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Counts what a season lets the pups collect.</summary>
public class SeasonalProgressionService : ItemProgressionService
{
    /// <summary>The trail of a pup that has had the season's treat, to make copies of.</summary>
    [Authored]
    protected Animator m_SuperTreatVFX;

    [Authored]
    protected string m_TreatBuffTriggerName;

    /// <summary>Another season has begun.</summary>
    public event Action OnCurrencyChanged
    {
        add { }
        remove { }
    }

    [AliveOrNull]
    public Animator SuperTreatVFX => m_SuperTreatVFX;

    /// <summary>Gives the trail its colour.</summary>
    public string TreatBuffTriggerName => m_TreatBuffTriggerName;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.SeasonalProgression;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.SeasonalProgression;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.SeasonalProgression;

    /// <summary>What a treat of the season looks like; null for as always.</summary>
    public AssetReference TreatVisualReference => null;

    /// <param name="isNew">From its start.</param>
    public void PlaySuperTreatBoostSFX(bool isNew)
    {
    }

    public void StopSuperTreatBoostSFX()
    {
    }

    /// <summary>No season has a treat of its own now.</summary>
    public bool IsTreatVisualInvalid => true;

    public override void ResetTreatCounts()
    {
    }

    protected override string GetSaveKey(int lockID) => "";

    protected override int GetPrizeRequirement(int prizeIndex) => 0;

    protected override void LoadTreatCounts()
    {
    }

    protected override void TriggerProgressVO(bool isRewardPending)
    {
    }

    protected override void CacheUIHandler()
    {
    }
}
