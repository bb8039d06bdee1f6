using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Runs along its path, with legs that match how fast it goes.</summary>
public class RodeoFollowBezierBehaviour : WorldObjectBezierBehaviour
{
    private const string WALK_RUN_BLEND_NAME = "WalkSpeed";

    [Authored]
    protected Animator m_Animator;

    /// <summary>How far it comes in a frame when it runs, in metres.</summary>
    [Authored]
    protected float m_RunSpeedTreshold = 1;

    [Authored]
    protected float m_RunSpeedCap = 1;

    // From the path to where the animal is, as it may have stood beside it.
    private Vector3 m_Aside;

    // The animal must move on even if it can't be seen, as it carries a pup.
    protected internal override bool NeedsUpdates => true;

    public override void ActivateBehavior()
    {
        var from = IfAlive(m_CustomTransformToMove)?.Position ?? Vector3.Zero;
        base.ActivateBehavior();
        m_Aside = Vector3.Zero;
        if (m_SetRatioUsingCurrentPositionOnActivate && m_IsBehaviourActive && Alive(m_CustomTransformToMove))
        {
            m_Aside = from - m_CustomTransformToMove.Position;
            m_CustomTransformToMove.Position = from;
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_Animator)?.SetFloat(WALK_RUN_BLEND_NAME, 0);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        var (before, wasCompleted) = (m_CustomTransformToMove.Position, IsBezierPathCompleted);
        base.UpdateBehaviour(deltaTime);
        if (m_Aside != Vector3.Zero && IsBehaviourActive && Alive(m_CustomTransformToMove))
        {
            m_Aside = Vector3.MoveTowards(m_Aside, Vector3.Zero, UnitsPerSecond * SpeedMultiplier * deltaTime);
            m_CustomTransformToMove.Position += m_Aside;
        }
        if (Alive(m_Animator) && SceneObject.ActiveInHierarchy && !wasCompleted)
        {
            var way = Vector3.Distance(before, m_CustomTransformToMove.Position);
            m_Animator.SetFloat(WALK_RUN_BLEND_NAME, m_RunSpeedTreshold > 0 ? Math.Clamp(way / m_RunSpeedTreshold, 0, m_RunSpeedCap) : 0);
        }
    }

    public virtual void TryStartMovement() => StartSpeedTween();

    public virtual void TryStopMovement() => StopMovement();

    protected void StopMovement() => TweenSpeed(0);
}

/// <summary>Waits for a rider by walking about, and now and then it stops to do something.</summary>
public sealed class RodeoWalkingBehaviour : RodeoFollowBezierBehaviour
{
    /// <summary>An animation for when the animal stops.</summary>
    [Serializable]
    public struct sIdleAnim
    {
        [Authored]
        public string m_AnimTrigger;

        /// <summary>Seconds.</summary>
        [Authored]
        public float m_AnimDuration;

        [Authored]
        public ParticleEmitter m_ParticleSystem;
    }

    /// <summary>Seconds on its feet in between.</summary>
    [Authored]
    private float m_AnimIdleTimerDuration = 10;

    /// <summary>These animations, one after another.</summary>
    [Authored]
    private List<sIdleAnim> m_IdleAnims = [];

    private readonly ManualUpdateTimer m_IdleTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_AnimTimer = new(0) { IsHandlingPauseManager = true };
    private int m_NextIdleAnimIndex;
    private bool m_IsInIdleAnim;
    private bool m_IsPupGoingToCow;

    public RodeoWalkingBehaviour()
    {
        Run(m_IdleTimer, OnTimerDone);
        Run(m_AnimTimer, OnIdleAnimDone);
    }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_IdleTimer.StartTime = m_AnimIdleTimerDuration;
        m_NextIdleAnimIndex = m_IdleAnims.Count > 0 ? SharedRandom.Range(0, m_IdleAnims.Count) : 0;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        (m_IsInIdleAnim, m_IsPupGoingToCow) = (false, false);
        m_IdleTimer.Start(m_AnimIdleTimerDuration);
    }

    public override void TryStartMovement()
    {
        m_IsPupGoingToCow = false;
        if (!m_IsInIdleAnim)
        {
            m_IdleTimer.Resume();
            base.TryStartMovement();
        }
    }

    public override void TryStopMovement()
    {
        m_IsPupGoingToCow = true;
        if (!m_IsInIdleAnim)
        {
            m_IdleTimer.Pause();
            base.TryStopMovement();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        // It walks into nobody.
        SpeedMultiplier = IsPlayedPupInZone ? 0 : 1;
        base.UpdateBehaviour(deltaTime);
    }

    private void OnTimerDone()
    {
        if (m_IdleAnims.Count == 0)
        {
            return;
        }
        m_IsInIdleAnim = true;
        StopMovement();
        var idle = m_IdleAnims[m_NextIdleAnimIndex];
        m_NextIdleAnimIndex = (m_NextIdleAnimIndex + 1) % m_IdleAnims.Count;
        IfAlive(m_Animator)?.SetTrigger(idle.m_AnimTrigger);
        m_AnimTimer.Start(idle.m_AnimDuration);
        IfAlive(idle.m_ParticleSystem)?.Play();
    }

    private void OnIdleAnimDone()
    {
        m_IsInIdleAnim = false;
        if (!m_IsPupGoingToCow)
        {
            StartSpeedTween();
            m_IdleTimer.Start(m_AnimIdleTimerDuration);
        }
    }
}
