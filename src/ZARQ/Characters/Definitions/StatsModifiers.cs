using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>How a family of pups or vehicles drives.</summary>
public sealed class StatsModifiers : DataAsset
{
    /// <summary>In metres a second, as all speeds in this class.</summary>
    [Authored]
    private float m_DefaultSpeed;

    /// <summary>The additional speed during a boost, as a share of its intensity.</summary>
    [Authored]
    private Curve m_AccelerationCurve;

    /// <summary>The same for a boost towards a target.</summary>
    [Authored]
    private Curve m_AccelerationCurveWhenHasTarget;

    [Authored]
    private float m_BoostIntensity;

    [Authored]
    private float m_BoostDuration;

    /// <summary>At least this fast it shoots off.</summary>
    [Authored]
    private float m_BoostStartVelocity = 10;

    /// <summary>From this speed on it leaves trails.</summary>
    [Authored]
    private float m_SpeedTrailTriggerThreshold;

    [Authored]
    private Curve m_DecelerationCurve;

    [Authored]
    private float m_SlowdownIntensity;

    [Authored]
    private float m_SlowdownDuration;

    [Authored]
    private float m_TreatBoostBaseSpeedMultiplier = 2;

    [Authored]
    private float m_TreatBoostBaseAccelerationMultiplier = 2;

    [Authored]
    private float m_TreatBoostDuration = 120;

    public float DefaultSpeed => m_DefaultSpeed;

    public Curve AccelerationCurve => m_AccelerationCurve;

    public Curve AccelerationCurveWhenHasTarget => m_AccelerationCurveWhenHasTarget;

    public float BoostIntensity => m_BoostIntensity;

    public float BoostDuration => m_BoostDuration;

    public float BoostStartVelocity => m_BoostStartVelocity;

    public float SpeedTrailTriggerThreshold => m_SpeedTrailTriggerThreshold;

    public Curve DecelerationCurve => m_DecelerationCurve;

    public float SlowdownIntensity => m_SlowdownIntensity;

    public float SlowdownDuration => m_SlowdownDuration;

    public float TreatBoostBaseSpeedMultiplier => m_TreatBoostBaseSpeedMultiplier;

    public float TreatBoostBaseAccelerationMultiplier => m_TreatBoostBaseAccelerationMultiplier;

    public float TreatBoostDuration => m_TreatBoostDuration;
}
