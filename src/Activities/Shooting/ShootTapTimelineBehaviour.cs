using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Each tap on the big button is a shot, and each hit moves a timeline on until its end. Faster taps shoot faster.</summary>
public sealed class ShootTapTimelineBehaviour : ShootableBehavior, ISerializable
{
    public const float VO_CHANGE_TAP_MARK = 0.74f;
    public const string TIMELINE_SAVE_KEY = TimelineTapActivityBehaviour.TIMELINE_SAVE_KEY;
    public const float ROUNDING_EPSILON = 0.000001f;

    /// <summary>Seconds.</summary>
    public const float NO_TOUCH_TIMER_DURATION = 1;

    [Serializable]
    public sealed class PerProgressionFX
    {
        /// <summary>Shown until its stage is over.</summary>
        public SceneObject m_StateObject;

        public List<ParticleEmitter> m_OnEndParticles = [];
        public List<ParticleEmitter> m_OnHitParticles = [];
    }

    private readonly ManualUpdateTimer m_NoTouchTimer = new(NO_TOUCH_TIMER_DURATION) { IsHandlingPauseManager = true };
    private readonly LentControl<TapUIHandler> m_TapLoadableUIHandler = new(eUIHandlerType.TAP);

    /// <summary>After each hit the next shot goes to one of them.</summary>
    [Authored]
    private List<Transform> m_RandomShootPoints = [];

    [Authored]
    private bool _ResetRatioOnCancel = true;

    [Authored]
    private bool _saveTimeline;

    [Authored]
    private TimelinePlayer m_Timeline;

    /// <summary>Hits that it takes.</summary>
    [Authored]
    private float m_TotalTapCount = 8;

    /// <summary>How much of the whole it can move in a second.</summary>
    [Authored]
    private float m_TapRatioMoveSpeed = 0.5f;

    [Authored]
    private float m_MaxSpeedMultiplier = 2;

    [Authored]
    private float m_SpeedIncrementPerTap = 0.2f;

    [Authored]
    private Animator m_OnHitAnimator;

    [Authored]
    private string m_OnHitTrigger = "Shake";

    /// <summary>One for each stage; there may be as many as one likes.</summary>
    [Authored]
    private List<PerProgressionFX> m_PerProgressionFX = [];

    [Authored]
    private List<string> m_PerProgressionSFX = [];

    [Authored]
    private string m_TapSFX = "";

    [Authored]
    private InactivityBehaviour m_InactivityBehaviour;

    /// <summary>The lines for a player who waits, and for when it is nearly done.</summary>
    [Authored]
    private string m_DefaultInactivityVO = "NONE";

    [Authored]
    private string m_AlmostEndingInactivityVO = "NONE";

    [Authored]
    private eVoiceOverData m_FirstHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO;

    [Authored]
    private eVoiceOverData m_SecondHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT;

    private float m_CurrentTapCount;
    private float m_CurrentTapRatio;
    private float m_CurrentAnimationMultiplier = 1;
    private CharacterShootingController m_CharacterShootingController;

    public ShootTapTimelineBehaviour() => Run(m_NoTouchTimer, ResetAnimationSpeed);

    /// <summary>How much has been hit, 0 to 1.</summary>
    public float TargetTapRatio => Maths.Clamp01(m_CurrentTapCount / m_TotalTapCount);

    /// <summary>How much of it is seen.</summary>
    public float Ratio => m_CurrentTapRatio;

    public bool IsCompleted => m_CurrentTapRatio >= 1;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_ResetRatioOnCancel)
        {
            (m_CurrentTapCount, m_CurrentTapRatio) = (0, 0);
        }
        m_TapLoadableUIHandler.Load(OnTapLoaded);
        m_CharacterShootingController = CharacterShootingState.FindLauncher(Pup);
        ResetAnimationSpeed();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Pup?.TryDeactivateShootingVisuals(true, null);
        if (_ResetRatioOnCancel)
        {
            (m_CurrentTapCount, m_CurrentTapRatio) = (0, 0);
        }
        ResetAnimationSpeed();
        m_TapLoadableUIHandler.Control?.UIButtonFired -= OnTapped;
        m_TapLoadableUIHandler.Release();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        if (_ResetRatioOnCancel)
        {
            m_PerProgressionFX.ForEach(static stage => IfAlive(stage.m_StateObject)?.SetActive(true));
        }
        Apply(m_CurrentTapRatio);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_CurrentTapRatio != TargetTapRatio)
        {
            Apply(Maths.MoveTowards(m_CurrentTapRatio, TargetTapRatio, m_TapRatioMoveSpeed * deltaTime));
        }
    }

    public override void OnHitByObject()
    {
        if (CurrentWorldObject is null)
        {
            return;
        }
        base.OnHitByObject();
        m_CurrentTapCount++;
        if (Alive(ShootTarget) && m_RandomShootPoints.GetRandomValue(null) is { } next)
        {
            ShootTarget.SetPose(next.Position, next.Rotation);
        }
        IfAlive(m_OnHitAnimator)?.SetTrigger(m_OnHitTrigger);
        if (m_PerProgressionFX.Count > 0)
        {
            m_PerProgressionFX[StageOf(m_PerProgressionFX.Count)].m_OnHitParticles.ForEach(static particles => IfAlive(particles)?.Play());
        }
        if (m_PerProgressionSFX.Count > 0)
        {
            SFX.Play(m_PerProgressionSFX[StageOf(m_PerProgressionSFX.Count)]);
        }
    }

    /// <summary>Called by the timeline at the end of each stage.</summary>
    public void EndProgressionState(int stage)
    {
        for (var i = 0; i <= stage && i < m_PerProgressionFX.Count; i++)
        {
            IfAlive(m_PerProgressionFX[i].m_StateObject)?.SetActive(false);
        }
        if (stage >= 0 && stage < m_PerProgressionFX.Count)
        {
            m_PerProgressionFX[stage].m_OnEndParticles.ForEach(static particles => IfAlive(particles)?.Play());
        }
    }

    public Hashtable Serialize()
        => _saveTimeline && Alive(m_Timeline) && m_Timeline.Duration > 0 ? new Hashtable { [TIMELINE_SAVE_KEY] = (float)(m_Timeline.Time / m_Timeline.Duration) } : null;

    public void Deserialize(Hashtable data)
    {
        if (_saveTimeline && data?[TIMELINE_SAVE_KEY] is float ratio)
        {
            TimelineUtility.Scrub(m_Timeline, ratio);
            (m_CurrentTapRatio, m_CurrentTapCount) = (ratio, MathF.Round(ratio * m_TotalTapCount, MidpointRounding.ToEven));
        }
    }

    private int StageOf(int stages)
    {
        var stage = (int)MathF.Floor((m_CurrentTapCount - 1) / m_TotalTapCount * stages + ROUNDING_EPSILON);
        return Math.Clamp(stage, 0, stages - 1);
    }

    private void Apply(float ratio)
    {
        m_CurrentTapRatio = ratio;
        if (Alive(m_InactivityBehaviour))
        {
            m_InactivityBehaviour.InactivityVO = ratio >= VO_CHANGE_TAP_MARK ? m_AlmostEndingInactivityVO : m_DefaultInactivityVO;
        }
        if (Alive(m_Timeline))
        {
            TimelineUtility.Scrub(m_Timeline, ratio);
        }
        if (IsCompleted)
        {
            m_TapLoadableUIHandler.Control?.UIButtonFired -= OnTapped;
            m_TapLoadableUIHandler.HideAndRelease();
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    private void OnTapLoaded(UIHandler loaded)
    {
        if (m_TapLoadableUIHandler.Control is { } tap)
        {
            tap.UIButtonFired += OnTapped;
            tap.Show(snap: false);
            tap.OverrideHintVOs(m_FirstHintVO, m_SecondHintVO);
        }
    }

    private void OnTapped(UIHandler tap)
    {
        TriggerBehavior();
        m_NoTouchTimer.Start(NO_TOUCH_TIMER_DURATION);
        SetAnimationSpeed(MathF.Min(m_MaxSpeedMultiplier, m_CurrentAnimationMultiplier + m_SpeedIncrementPerTap));
        SFX.Play(m_TapSFX);
    }

    private void ResetAnimationSpeed() => SetAnimationSpeed(1);

    private void SetAnimationSpeed(float multiplier)
    {
        m_CurrentAnimationMultiplier = multiplier;
        if (!OverrideMultiShootParams)
        {
            IfAlive(m_CharacterShootingController)?.MultiplyAnimationSpeed(multiplier);
        }
    }
}
