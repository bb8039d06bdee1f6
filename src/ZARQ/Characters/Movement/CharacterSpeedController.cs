using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Pausing;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>Controls the speed of a pup: boosts, slowdowns and their effects.</summary>
public class CharacterSpeedController : BaseCharacterController
{
    [Authored]
    private StatsModifiers m_StatsModifiers;

    [Authored]
    private TrailRenderer m_LeftSpeedTrailRenderer;

    [Authored]
    private TrailRenderer m_RightSpeedTrailRenderer;

    [Authored]
    private ParticleEmitter m_SpeedBoostLarge;

    [Authored]
    private ParticleEmitter m_SpeedBoostSmall;

    [Authored]
    private ParticleEmitter m_Speedlines;

    /// <summary>Played when the pup sets off.</summary>
    [Authored]
    private List<ParticleEmitter> _startMovingFX = [];

    // Of a boost or a slowdown: one at a time.
    private readonly ManualUpdateTimer m_SpeedModificationTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_TreatBoostTimer = new(0) { IsHandlingPauseManager = true };
    private Curve m_CurrentSpeedAnimationCurve;
    private float m_CurrentSpeedAnimationCurveMultiplier;
    private NavigationController m_NavigationController;
    private CharacterRaceController m_RaceController;
    private float m_DefaultSpeed;
    private float m_InitialAcceleration;
    private bool m_AreSpeedEffectsOn;

    public CharacterSpeedController()
    {
        Run(m_SpeedModificationTimer, OnSpeedModificationTimerDone);
        m_SpeedModificationTimer.OnUpdate = OnSpeedModificationTimerUpdate;
        Run(m_TreatBoostTimer, OnTreatBoostTimerDone);
    }

    [AliveOrNull]
    public StatsModifiers StatsModifiers => IfAlive(m_StatsModifiers);

    public float CurrentSpeed { get; private set; }

    public bool IsTreatBoostActive { get; private set; }

    /// <summary><see cref="NormalizedSpeed"/> always returns the usual speed.</summary>
    public bool FakeDefaultNormalizedSpeed { get; set; }

    public float TreatBoostTimeLeft => m_TreatBoostTimer.TimeLeft;

    public float DefaultSpeedMultiplier => IsTreatBoostActive ? m_StatsModifiers.TreatBoostBaseSpeedMultiplier : 1;

    /// <summary>A boost that leads to a place doesn't count.</summary>
    public bool IsBoostActive
        => m_CurrentSpeedAnimationCurve is not null && m_CurrentSpeedAnimationCurve == StatsModifiers?.AccelerationCurve && m_SpeedModificationTimer.IsStarted;

    public float MaxNormalizedBoost => m_DefaultSpeed == 0 ? 0 : (m_DefaultSpeed + m_StatsModifiers.BoostIntensity) / m_DefaultSpeed;

    /// <summary>1 at its usual speed.</summary>
    public float NormalizedSpeed
    {
        get
        {
            if (m_DefaultSpeed == 0)
            {
                return 0;
            }
            if (FakeDefaultNormalizedSpeed)
            {
                return 1;
            }
            var speed = IfAlive(m_NavigationController)?.Velocity.Length ?? 0;
            return (IsBoostActive ? speed : System.Math.Min(speed, CurrentSpeed)) / m_DefaultSpeed;
        }
    }

    [AliveOrNull]
    private PathAgent Agent => IfAlive(m_NavigationController)?.Agent;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_DefaultSpeed = CurrentSpeed = StatsModifiers?.DefaultSpeed ?? 0;
        m_NavigationController = character.GetCharacterController<NavigationController>();
        m_RaceController = character.GetCharacterController<CharacterRaceController>();
        m_InitialAcceleration = Agent?.Acceleration ?? 0;
    }

    public override void UpdateController(float deltaTime)
    {
        if (PauseManager.Instance.IsPaused)
        {
            return;
        }
        Agent?.Speed = CurrentSpeed;
        if (!IsTreatBoostActive)
        {
            SetSpeedEffects(CurrentSpeed >= m_StatsModifiers.SpeedTrailTriggerThreshold);
        }
    }

    public override void TryTransferRuntimeInfo(Character currentCharacter)
    {
        if (currentCharacter.GetCharacterController<CharacterSpeedController>() is { IsTreatBoostActive: true } left)
        {
            var isSeasonal = currentCharacter.GetCharacterController<CharacterTrailFXController>() is { CurrentTrailVFXType: eTrailVFXType.SeasonalTreat };
            TriggerTreatBoost(isSeasonal, left.TreatBoostTimeLeft);
        }
        else if (IsTreatBoostActive)
        {
            // The boost has run out while the pup went in its other form.
            m_TreatBoostTimer.Stop();
            OnTreatBoostTimerDone();
        }
    }

    public void TriggerBoost(bool hasTarget)
    {
        if (Agent is { } agent)
        {
            agent.Velocity = m_Character.Transform.Forward * System.Math.Max(m_StatsModifiers.BoostStartVelocity, agent.Velocity.Length);
        }
        StartModification(hasTarget ? m_StatsModifiers.AccelerationCurveWhenHasTarget : m_StatsModifiers.AccelerationCurve, m_StatsModifiers.BoostIntensity, m_StatsModifiers.BoostDuration);
    }

    public void TriggerSlowdown()
        => StartModification(m_StatsModifiers.DecelerationCurve, m_StatsModifiers.SlowdownIntensity, m_StatsModifiers.SlowdownDuration);

    /// <param name="treatBoostDuration">In seconds; 0 for the usual duration.</param>
    public void TriggerTreatBoost(bool isSeasonal, float treatBoostDuration)
    {
        var duration = treatBoostDuration == 0 ? m_StatsModifiers.TreatBoostDuration : treatBoostDuration;
        m_TreatBoostTimer.Start(duration);
        IsTreatBoostActive = true;
        m_Character.GetCharacterController<CharacterTrailFXController>()?.TriggerTrailVFX(isSeasonal ? eTrailVFXType.SeasonalTreat : eTrailVFXType.RegularTreat, duration);
        CurrentSpeed = m_DefaultSpeed * m_StatsModifiers.TreatBoostBaseSpeedMultiplier;
        Agent?.Acceleration = m_InitialAcceleration * m_StatsModifiers.TreatBoostBaseAccelerationMultiplier;
    }

    public void SetToDefaultSpeed() => CurrentSpeed = m_DefaultSpeed * DefaultSpeedMultiplier;

    public void SetCurrentSpeed(float speed) => CurrentSpeed = speed;

    public void PauseBoostSpeed() => m_TreatBoostTimer.Pause();

    public void ResumeBoostSpeed()
    {
        if (IsTreatBoostActive)
        {
            m_TreatBoostTimer.Resume();
        }
    }

    public void TriggerParticlesOnStartMove()
    {
        foreach (var effect in _startMovingFX)
        {
            IfAlive(effect)?.Play();
        }
    }

    public bool IsCharacterMoving()
        => (Alive(m_NavigationController) && m_NavigationController.IsAgentActiveOnNavMesh)
            || (Alive(m_RaceController) && m_RaceController is { IsRacingActive: true, CurrentVelocity: > 0 });

    private void StartModification(Curve curve, float intensity, float duration)
    {
        (m_CurrentSpeedAnimationCurve, m_CurrentSpeedAnimationCurveMultiplier) = (curve, intensity);
        m_SpeedModificationTimer.Start(duration);
    }

    private void OnSpeedModificationTimerUpdate()
        => CurrentSpeed = (m_CurrentSpeedAnimationCurve?.Evaluate(m_SpeedModificationTimer.Ratio) ?? 0) * m_CurrentSpeedAnimationCurveMultiplier + m_DefaultSpeed * DefaultSpeedMultiplier;

    private void OnSpeedModificationTimerDone()
    {
        m_CurrentSpeedAnimationCurve = null;
        SetToDefaultSpeed();
    }

    private void OnTreatBoostTimerDone()
    {
        Agent?.Acceleration = m_InitialAcceleration;
        IsTreatBoostActive = false;
        CurrentSpeed = m_DefaultSpeed;
    }

    private void SetSpeedEffects(bool isOn)
    {
        if (isOn == m_AreSpeedEffectsOn)
        {
            return;
        }
        m_AreSpeedEffectsOn = isOn;
        Play(m_SpeedBoostLarge, isOn);
        Play(m_SpeedBoostSmall, isOn);
        Play(m_Speedlines, isOn);
        IfAlive(m_LeftSpeedTrailRenderer)?.IsEmitting = isOn;
        IfAlive(m_RightSpeedTrailRenderer)?.IsEmitting = isOn;
    }

    private static void Play(ParticleEmitter effect, bool isOn)
    {
        if (Alive(effect) && isOn)
        {
            effect.Play();
        }
        else if (Alive(effect))
        {
            effect.Stop();
        }
    }
}
