using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>How fast a pup goes: boosts, slowdowns, and what shows it.</summary>
public class CharacterSpeedController : BaseCharacterController
{
    [Authored]
    protected StatsModifiers m_StatsModifiers;

    [Authored]
    protected TrailRenderer m_LeftSpeedTrailRenderer;

    [Authored]
    protected TrailRenderer m_RightSpeedTrailRenderer;

    [Authored]
    protected ParticleEmitter m_SpeedBoostLarge;

    [Authored]
    protected ParticleEmitter m_SpeedBoostSmall;

    [Authored]
    protected ParticleEmitter m_Speedlines;

    /// <summary>Played when the pup sets off.</summary>
    [Authored]
    protected List<ParticleEmitter> _startMovingFX = [];

    [AliveOrNull]
    public StatsModifiers StatsModifiers => m_StatsModifiers;

    public float CurrentSpeed => 0;

    public bool IsTreatBoostActive => false;

    /// <summary>Its speed reads as the usual one, whatever it does.</summary>
    public bool FakeDefaultNormalizedSpeed { get; set; }

    public float TreatBoostTimeLeft => 0;

    public float DefaultSpeedMultiplier => 1;

    /// <summary>A boost that leads to a place doesn't count.</summary>
    public bool IsBoostActive => false;

    public float MaxNormalizedBoost => 0;

    /// <summary>1 at its usual speed.</summary>
    public float NormalizedSpeed => 0;

    public void TriggerBoost(bool hasTarget)
    {
    }

    public void TriggerSlowdown()
    {
    }

    /// <param name="treatBoostDuration">In seconds; 0 is the usual time.</param>
    public void TriggerTreatBoost(bool isSeasonal, float treatBoostDuration)
    {
    }

    public void SetToDefaultSpeed()
    {
    }

    public void SetCurrentSpeed(float speed)
    {
    }

    public void PauseBoostSpeed()
    {
    }

    public void ResumeBoostSpeed()
    {
    }

    public void TriggerParticlesOnStartMove()
    {
    }

    public bool IsCharacterMoving() => false;
}
