using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Worlds;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>Counts treats toward prizes: from the moment one flies to the pup until what it paid for has been unlocked.</summary>
public abstract class ItemProgressionService : SerializedService
{
    /// <summary>Plays the unlocking.</summary>
    [Authored]
    protected CharacterItemPayoff m_Payoff;

    [Authored]
    protected ItemProgression m_ItemProgression;

    /// <summary>A prize is due and waits for the right moment.</summary>
    public bool IsTryingPlayPayoff => false;

    public virtual bool IsPlayingPayoff => false;

    public bool TreatGoingToMeter { get; set; }

    public virtual ItemProgression ItemProgression => null;

    /// <summary>The meter.</summary>
    [AliveOrNull]
    public CounterUIHandler UIHandler => null;

    /// <summary>Whose prize the meter shows.</summary>
    public int CurrentLockedByID => 0;

    /// <summary>Empty when there is none.</summary>
    public string NextRewardItemID => "";

    protected virtual int CurrentValuePerTreat => 1;

    protected virtual bool ShowUIOnPayoffComplete => true;

    /// <summary>A prize is being unlocked or about to be; most other things wait meanwhile.</summary>
    public static bool PayoffInProgress(bool checkTreatReachedMeter = false) => false;

    public static bool CanPlayBackgroundMusicDuringPayoff(Location location) => true;

    /// <summary>A pup touched it: it counts as on its way.</summary>
    public virtual void OnTreatEnteredZone(TreatController treat)
    {
    }

    public virtual void OnTreatReachedCharacter()
    {
    }

    /// <summary>Counts a treat, or a step without one.</summary>
    public void OnTreatReachedMeter(TreatController treat)
    {
    }

    public bool IsTreatPending(TreatController treat) => false;

    public bool HasPendingTreat() => false;

    public void ReleasePendingTreats()
    {
    }

    public virtual int CurrentTreatCount() => 0;

    public virtual void IncrementTreatCount()
    {
    }

    public virtual void SetTreatCount(int count)
    {
    }

    public int GetTreatNumberToNextUnlock() => 0;

    public int GetTreatNumberToNextUnlock(int unlockIndex) => 0;

    /// <summary>How full the meter is.</summary>
    public float GetCurrentRatio() => 0;

    /// <summary>The meter has made way: the unlocking begins.</summary>
    public virtual void ShowLoadingScreen()
    {
    }

    public abstract void ResetTreatCounts();

    public void ResetPayoff()
    {
    }

    protected abstract string GetSaveKey(int lockID);

    protected abstract int GetPrizeRequirement(int prizeIndex);

    protected abstract void LoadTreatCounts();

    protected abstract void TriggerProgressVO(bool isRewardPending);

    protected abstract void CacheUIHandler();

    protected virtual void OnTreatCountIncremented()
    {
    }

    protected virtual void InitializeCurrentLockedByID()
    {
    }

    protected virtual void SaveTreatCounts()
    {
    }

    protected virtual void UpdateUI()
    {
    }

    /// <summary>Counted from 1.</summary>
    protected virtual void OnRewardPending(int rewardPosition)
    {
    }

    protected virtual bool CanTriggerPayoff() => false;

    protected virtual void TryStartPayoff()
    {
    }

    protected virtual void OnPayoffComplete(string prizeId)
    {
    }

    protected virtual void GetNextRewardItem()
    {
    }

    protected void PayoffPending(bool skipCratePayoff)
    {
    }
}
