using System;
using System.Collections;
using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Assets;
using ZARQ.Culling;
using ZARQ.Progression;

namespace ZARQ.WorldObjects;

/// <summary>Keeps what a treat is and whether somebody has it, and looks after its visual.</summary>
public class TreatController : WorldObjectBaseController, ISerializable
{
    public const string IS_COLLECTED_KEY = "Cl";
    public const string IS_SUPER_TREAT_KEY = "IsSuperTreat";
    public const string ALWAYS_SPAWN_KEY = "AlwaysSpawn";
    public const string FORCE_SPAWN_KEY = "ForceSpawn";
    public const string SKIP_CRATE_PAYOFF_KEY = "SkipCratePayoff";
    public const string IS_REWARDED_KEY = "IsRewarded";

    public const float SUPER_TREAT_SIZE = 1.8f;
    public const float CHARACTER_SIZE_TWEEN_DURATION = 0.4f;
    public const float ON_FOOT_SIZE = 0.75f;

    [Authored]
    protected AssetAnchor m_AssetAnchor;

    /// <summary>Holds the burst with which it reaches the pup.</summary>
    [Authored]
    protected AssetAnchor m_CollectedParticlesAnchor;

    [Authored]
    protected CullingGroupHandler m_CullingGroup;

    [Authored]
    protected WorldObjectState m_InactiveInitialState;

    [Authored]
    protected WorldObjectState m_SpawningInitialState;

    [Authored]
    protected WorldObjectState m_RewardedInitialState;

    /// <summary>Smaller for a pup on foot.</summary>
    [Authored]
    protected Transform m_ScaleAnchor;

    /// <summary>Larger for a super treat.</summary>
    [Authored]
    protected Transform m_VisualAnchor;

    [Authored]
    protected SphereCollider m_ZoneReceiveCollider;

    /// <summary>There even while treats are switched off.</summary>
    [Authored]
    protected bool m_AlwaysSpawn;

    [Authored]
    protected bool m_IsSeasonal;

    /// <summary>Told once when the treat is gone for good.</summary>
    public event Action<TreatController> OnCleanedUp
    {
        add { }
        remove { }
    }

    public bool IsSuperTreat => false;

    /// <summary>Counts without the celebration round the crate.</summary>
    public bool SkipCratePayoff => false;

    public bool IsCollected => false;

    public bool HasStartedCollecting => false;

    [AliveOrNull]
    public ParticleEmitter ParticlesToMeter => null;

    [AliveOrNull]
    public TrailRenderer TrailToMeter => null;

    public AssetAnchor AssetAnchor => m_AssetAnchor;

    public AssetAnchor CollectedParticlesAnchor => m_CollectedParticlesAnchor;

    public bool HasVisual => false;

    /// <summary>What the deed was that brought it.</summary>
    public eRewardValueType RelatedPayoffRewardValueType { get; set; } = eRewardValueType.NONE;

    public string TelemetryReason { get; set; } = "";

    public string TelemetryReasonDetails { get; set; } = "";

    /// <summary>With this one the next prize is due.</summary>
    public bool IsPayoffTrigger { get; set; }

    /// <summary>Who counts it.</summary>
    [AliveOrNull]
    public ItemProgressionService ItemProgressionService() => null;

    /// <summary>Hides it until treats are switched on.</summary>
    public void SetInactiveState()
    {
    }

    public void SetCollectedParticlesVisible()
    {
    }

    public void OnStartCollecting()
    {
    }

    public void OnCollected()
    {
    }

    public void DisableAllVisuals()
    {
    }

    public virtual Hashtable Serialize() => null;

    /// <summary>Also how others switch a treat on while the game runs.</summary>
    public virtual void Deserialize(Hashtable data)
    {
    }
}
