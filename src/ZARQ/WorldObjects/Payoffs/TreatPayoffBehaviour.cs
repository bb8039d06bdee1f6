using System;
using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns a finished activity into treats that burst out around it.</summary>
public class TreatPayoffBehaviour : WorldObjectPayoffBehaviour, ISerializable
{
    public const string GIVE_TREATS = "Gt";
    public const string SCORE_RESULT_KEY = "ActivityScoreResult";

    /// <summary>Pays out as soon as its state begins.</summary>
    [Authored]
    protected bool m_TriggerOnActivate = true;

    /// <summary>Pays out when its state ends, unless it did so at its beginning.</summary>
    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected int m_NumTreatsToReward;

    [Authored]
    protected eRewardValueType m_RewardValueType;

    /// <summary>Looks up the number of treats for another kind of deed.</summary>
    [Authored]
    protected bool m_UseDifferentTreatRewardValueType;

    [Authored]
    protected eRewardValueType m_TreatRewardValueType;

    /// <summary>Where the treats burst out; its own place when there is none.</summary>
    [Authored]
    protected Transform m_StartAnchor;

    [Authored]
    protected CustomEndAnchors m_CustomEndAnchors = new();

    /// <summary>Seconds after a payout in which there is no other.</summary>
    [Authored]
    protected float _treatCooldown;

    [Authored]
    protected WorldObjectBehavior _triggerOnTreatGiven;

    [Authored]
    protected WorldObjectBehavior _triggerOnTreatNotGiven;

    public eRewardValueType RewardValueType
    {
        get => m_RewardValueType;
        set => m_RewardValueType = value;
    }

    public bool GiveTreats => true;

    public Transform[] CustomEndAnchor => null;

    /// <summary>Until the first treat of a payout is there.</summary>
    public bool IsInstantiatingTreats => false;

    public static int GetTreatToReward(eRewardValueType rewardValueType, float score) => 1;

    /// <summary>Pays for a score between 0 and 1.</summary>
    public void TriggerWithScore(float score)
    {
    }

    public void TriggerDefault()
    {
    }

    /// <summary>One that pays only once may do so again.</summary>
    public void ResetGivenTreat()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }

    protected virtual void SpawnTreats()
    {
    }

    protected void SpawnTreats(int count)
    {
    }

    protected void UpdateNumTreatToReward(float score)
    {
    }

    protected void SetSuperTreatIndex()
    {
    }

    protected void SetTreatProperties(WorldObject treat, bool forceRefreshData, bool dynamicallySpawn)
    {
    }

    protected void LoadAdvertisement()
    {
    }

    /// <summary>Fixed places for the treats, taken in turn.</summary>
    [Serializable]
    public sealed class CustomEndAnchors
    {
        public Transform[] m_EndAnchors = [];
    }
}
