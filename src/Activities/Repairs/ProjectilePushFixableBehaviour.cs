using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A thing that the pup's shots push into its place. Each tap on the button is a shot.</summary>
public class ProjectilePushFixableBehaviour : FerrisWheelFixableGameplayBehaviour
{
    /// <summary>How fast it slows down while it is up to so fast.</summary>
    [Serializable]
    public class RateOfChangeByCurve
    {
        [Authored]
        private float m_MaxCurveValue;

        [Authored]
        private float m_RateOfChange;

        public float MaxCurveValue => m_MaxCurveValue;

        public float RateOfChange => m_RateOfChange;
    }

    /// <summary>From slow to fast.</summary>
    [Authored]
    protected List<RateOfChangeByCurve> m_RateOfChangeByCurveList = [];

    /// <summary>Shows the speed: it stands at that number of seconds.</summary>
    [Authored]
    protected TimelinePlayer m_VisualChangeTimeline;

    [Authored]
    protected ShootableBehavior m_ShootableBehavior;

    [Authored]
    protected VFXService.eParticleType m_SuccessParticle;

    [Authored]
    protected Transform m_SuccessParticleLocalTransform;

    /// <summary>The size of the button with the gauge.</summary>
    [Authored]
    protected Vector3 m_UIColliderSize = new(5000, 5000, 0);

    // The tool with which the pup shoots meanwhile, instead of its own.
    [Authored]
    protected ShootableObject m_OverrideShootableParticle;

    [Authored]
    protected Transform m_OverrideFireFromAnchor;

    [Authored]
    protected string m_OverrideAnimationEvent = eAnimationEvent.NONE.Value;

    [Authored]
    protected WorldObjectBehavior _behaviorToTriggerOnTap;

    private int m_RateOfChangeIndex;

    [AliveOrNull]
    public TimelinePlayer VisualChangeTimeline => m_VisualChangeTimeline;

    private bool IsOverridingShots
        => Alive(m_OverrideShootableParticle) || Alive(m_OverrideFireFromAnchor) || (!string.IsNullOrEmpty(m_OverrideAnimationEvent) && m_OverrideAnimationEvent != eAnimationEvent.NONE.Value);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_RateOfChangeIndex = 0;
        ShowSpeed(0);
        if (IfAlive(m_TapUIHandler) is { } button)
        {
            button.UIButtonFired += OnUITapped;
            AtEnd(() => button.UIButtonFired -= OnUITapped);
            if (button is RacingTapUIHandler gauge)
            {
                gauge.SetColliderSize(m_UIColliderSize);
            }
        }
        if (IsOverridingShots && CharacterShootingState.FindLauncher(Pup) is ShootingObjectController launcher)
        {
            launcher.SetTemporaryProjectileOverrideValues(m_OverrideShootableParticle, m_OverrideFireFromAnchor, m_OverrideAnimationEvent, null);
            AtEnd(launcher.ResetOverridenProjectileValues);
        }
    }

    /// <summary>Called by timelines when the thing is mended.</summary>
    public void PlaySuccessFX()
    {
        if (Alive(m_SuccessParticleLocalTransform))
        {
            Locator.Get<VFXService>()?.PlayParticles(m_SuccessParticle, m_SuccessParticleLocalTransform.Position, m_SuccessParticleLocalTransform.Euler, m_SuccessParticleLocalTransform.LocalScale);
        }
        SFX.Play("ZARQ_UI_RequestComplete");
    }

    protected override void ApplyCurveValue(float deltaTime)
    {
        UpdateRateOfChange();
        base.ApplyCurveValue(deltaTime);
        ShowSpeed(CurrentCurveValue);
    }

    private void OnUITapped(UIHandler handler)
    {
        IfAlive(_behaviorToTriggerOnTap)?.TriggerBehavior();
        IfAlive(m_ShootableBehavior)?.TriggerBehavior();
    }

    private void ShowSpeed(float seconds)
    {
        if (Alive(m_VisualChangeTimeline))
        {
            m_VisualChangeTimeline.Time = seconds;
            m_VisualChangeTimeline.Evaluate();
        }
    }

    // The speed changes by one step in each frame.
    private void UpdateRateOfChange()
    {
        if (m_RateOfChangeIndex >= m_RateOfChangeByCurveList.Count)
        {
            return;
        }
        var next = m_RateOfChangeIndex;
        var limit = m_RateOfChangeByCurveList[next].MaxCurveValue;
        if (m_CurrentCurveRatio > limit)
        {
            if (next + 1 < m_RateOfChangeByCurveList.Count)
            {
                next++;
            }
            else
            {
                Devorni.LogError("No rate of change defined for the current curve value. Using previous");
            }
        }
        else if (next > 0 && m_CurrentCurveRatio < m_RateOfChangeByCurveList[next - 1].MaxCurveValue)
        {
            next--;
        }
        if (next != m_RateOfChangeIndex)
        {
            m_RateOfChangeIndex = next;
            m_CurveRatioChangePerSecond = m_RateOfChangeByCurveList[next].RateOfChange * m_CurrentTimeoutMultiplier;
        }
    }
}
