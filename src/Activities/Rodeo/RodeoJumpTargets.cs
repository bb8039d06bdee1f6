using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A thing on the way of a ride. The pup gets a point if it passes the thing in the air, once each time that this comes into the picture.</summary>
public class RodeoJumpDetectionBehaviour : WorldObjectBehavior
{
    [Authored]
    protected ParticleEmitter m_DetectionParticleSystem;

    [Authored]
    protected WorldObjectBehavior m_TriggerBehaviourOnCollision;

    /// <summary>The pup has jumped at this target.</summary>
    protected bool m_DidDetectJump;

    /// <summary>Set by the ride as it begins.</summary>
    [AliveOrNull]
    public RodeoMinigameBehaviour RodeoMinigameBehaviour { get => IfAlive(field); set; }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        TryDetectJump();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        m_DidDetectJump = false;
    }

    protected virtual bool IsJumpValid() => RodeoMinigameBehaviour is { IsJumpApex: true };

    protected virtual void OnJumpSuccess()
    {
        IfAlive(m_DetectionParticleSystem)?.Play();
        IfAlive(m_TriggerBehaviourOnCollision)?.TriggerBehavior();
        RodeoMinigameBehaviour?.OnJumpSuccess();
    }

    private void TryDetectJump()
    {
        if (!m_DidDetectJump && IsJumpValid())
        {
            m_DidDetectJump = true;
            OnJumpSuccess();
        }
    }
}

/// <summary>A thing that hovers over the way of a ride, such as a cob of corn, until somebody takes it.</summary>
public sealed class CornHolderBehaviour : RodeoJumpDetectionBehaviour
{
    [Authored, Needed]
    private Transform m_CornObject;

    /// <summary>Seconds up, and as many down.</summary>
    [Authored]
    private float m_HoverSpeed = 0.5f;

    /// <summary>In metres.</summary>
    [Authored]
    private float m_HoverHeight = 5;

    [Authored]
    private Ease m_EaseType = Ease.InOutSine;

    [Authored]
    private Animator m_GroundHintAnimator;

    [Authored]
    private List<ParticleEmitter> m_CornBurstParticles = [];

    private bool m_IsCornAvailable = true;
    private Tween m_HoverTweener;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        ShowCorn(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        ShowCorn(true);
        m_HoverTweener = m_CornObject.TweenLocalPositionAxis(1, m_HoverHeight, m_HoverSpeed).WithEase(m_EaseType).WithLoops(Tween.Endless, TweenLoop.Yoyo);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        ShowCorn(false);
        IfAlive(m_GroundHintAnimator)?.SetTrigger("Off");
        m_HoverTweener?.Kill();
        m_CornObject.LocalPosition = Vector3.Zero;
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        IfAlive(m_GroundHintAnimator)?.SetTrigger("On");
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        IfAlive(m_GroundHintAnimator)?.SetTrigger("Off");
    }

    public override void OnHidden()
    {
        base.OnHidden();
        // The corn is shown only during a ride.
        ShowCorn(IsOnSameState);
    }

    protected override bool IsJumpValid() => m_IsCornAvailable && base.IsJumpValid();

    protected override void OnJumpSuccess()
    {
        base.OnJumpSuccess();
        Locator.Get<VFXService>()?.PlayParticles(VFXService.eParticleType.IMPACT, m_CornObject.Position);
        m_CornBurstParticles.ForEach(static burst => burst.Play());
        ShowCorn(false);
    }

    private void ShowCorn(bool isThere)
    {
        m_IsCornAvailable = isThere;
        m_CornObject.SceneObject.SetActive(isThere);
    }
}
