using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Touches;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using static ZARQ.Characters.RepairToolController;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup hammer a thing back together. The faster the taps, the faster the hammer.</summary>
public class HammerTapRepairBehaviour : WorldObjectBehavior
{
    /// <summary>Seconds without a tap until the hammer stops.</summary>
    private const float NO_TOUCH_TIMER_DURATION = 1;

    private const float DEFAULT_ANIMATION_SPEED = 1;

    /// <summary>Below this the hammer counts as standing still.</summary>
    private const float STANDING_SPEED = 0.1f;

    private const string HAMMER_SFX = "HAMMER_REPAIR_TOOL";
    private const string HAMMER_HIT_SFX = "ZARQ_RR_HammerHit";

    [Authored]
    private TimelinePlayer m_Timeline;

    [Authored]
    private List<RepairAnimatorToBrokenStatePair> m_RepairAnimatorToBrokenStatePairs = [];

    [Authored]
    private float m_TotalTapCount = 8;

    /// <summary>How much of the whole it can move in a second.</summary>
    [Authored]
    private float m_TapRatioMoveSpeed = 0.5f;

    [Authored]
    private float m_MaxSpeed = 2;

    [Authored]
    private float m_SpeedIncrementPerTap = 0.2f;

    private readonly ManualUpdateTimer m_NoTouchTimer = new(NO_TOUCH_TIMER_DURATION);
    private readonly LentControl<TapUIHandler> m_TapUIHandler = new(eUIHandlerType.TAP);
    private float m_CurrentTapCount;
    private float m_CurrentTapRatio;
    private RepairToolController m_RepairToolController;
    private float m_CurrentAnimationMultiplier;

    public HammerTapRepairBehaviour() => Run(m_NoTouchTimer, OnNoTouchTimerDone);

    public float TargetTapRatio => Maths.Clamp01(m_CurrentTapCount / m_TotalTapCount);

    public bool IsCompleted => m_CurrentTapRatio >= 1;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_CurrentTapRatio != TargetTapRatio)
        {
            UpdateTimelineRatio(Maths.MoveTowards(m_CurrentTapRatio, TargetTapRatio, m_TapRatioMoveSpeed * deltaTime));
        }
    }

    public override void OnCancel()
    {
        base.OnCancel();
        TimelineUtility.Scrub(m_Timeline, 0);
        RepairAnimatorToBrokenStatePair.Break(m_RepairAnimatorToBrokenStatePairs);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } character)
        {
            return;
        }
        m_RepairToolController = character.GetCharacterController<RepairToolController>();
        character.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
        m_TapUIHandler.Load(OnTapUILoaded);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        (m_CurrentTapCount, m_CurrentTapRatio) = (0, 0);
        m_TapUIHandler.Control?.UIButtonFired -= OnTap;
        m_TapUIHandler.Release();
        SetHammerSpeed(0);
        IfAlive(m_RepairToolController)?.RetractTool(eRepairToolType.Hammer);
        m_RepairToolController = null;
        AudioManager.Existing?.StopLoopingSFX(HAMMER_SFX, false);
        ZARQAudioManager.Instance?.StopSFX(HAMMER_HIT_SFX);
    }

    protected virtual void OnNoTouchTimerDone() => SetHammerSpeed(0);

    protected virtual void OnTapUILoaded(UIHandler handler)
    {
        SetHammerSpeed(0);
        IfAlive(m_RepairToolController)?.DeployTool(eRepairToolType.Hammer, OnHammerDeployed);
        AudioManager.Instance?.PlayLoopingSFX(HAMMER_SFX, null, "ZARQ_RR_RepairTool", null, 1, true);
    }

    protected virtual void OnTap(UIHandler handler)
    {
        m_CurrentTapCount++;
        m_NoTouchTimer.Start(NO_TOUCH_TIMER_DURATION);
        SetHammerSpeed(MathF.Min(m_MaxSpeed, m_CurrentAnimationMultiplier <= STANDING_SPEED ? DEFAULT_ANIMATION_SPEED : m_CurrentAnimationMultiplier + m_SpeedIncrementPerTap));
        if (AudioManager.Existing is { } audio && ZARQAudioManager.Instance?.GetSFXClip(HAMMER_HIT_SFX) is { } hit && !audio.IsSFXPlaying(hit))
        {
            SFX.Play(HAMMER_HIT_SFX);
        }
    }

    protected virtual void UpdateTimelineRatio(float newRatio)
    {
        m_CurrentTapRatio = newRatio;
        TimelineUtility.Scrub(m_Timeline, newRatio);
        if (IsCompleted)
        {
            OnTimelineCompleted();
        }
    }

    protected virtual void OnTimelineCompleted()
    {
        m_TapUIHandler.Control?.UIButtonFired -= OnTap;
        m_TapUIHandler.HideAndRelease();
        SFX.Play("ZARQ_UI_RequestComplete");
        Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL)?.Hide(snap: false);
        TouchManager.Existing?.CancelAllTouches();
        CurrentWorldObject?.ForceEndCurrentState();
    }

    private void OnHammerDeployed()
    {
        m_TapUIHandler.Control?.UIButtonFired += OnTap;
        m_TapUIHandler.Control?.Show(snap: false);
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }

    private void SetHammerSpeed(float speed)
    {
        m_CurrentAnimationMultiplier = speed;
        IfAlive(m_RepairToolController)?.SetAnimationSpeed(speed, eRepairToolType.Hammer);
    }
}
