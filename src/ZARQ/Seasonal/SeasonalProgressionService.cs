using Engine.Assets;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Counts what a season lets the pups collect.</summary>
public class SeasonalProgressionService : ItemProgressionService
{
    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.SeasonalProgression;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.SeasonalProgression;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.SeasonalProgression;

    /// <summary>What a treat of the season looks like; null for as always.</summary>
    public AssetReference TreatVisualReference => null;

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
