using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the object rise, bob and turn, to show that it can be taken.</summary>
public class FloatingBehaviour : HintBehaviour, ILockable
{
    [Authored]
    protected Transform m_OverrideAnchorToMove;

    [Authored]
    protected Transform m_FloatingPositionAnchor;

    /// <summary>Degrees a second.</summary>
    [Authored]
    protected float m_RotateSpeed = 40;

    /// <summary>Seconds for one way up or down.</summary>
    [Authored]
    protected float m_HoverSpeed = 1;

    [Authored]
    protected float m_HoverHeight = 0.25f;

    [Authored]
    protected bool _ResetPositionOnDeactivate;

    [Authored]
    protected List<ParticleEmitter> m_HoverParticles = [];

    private const float RISE_DURATION = 1;

    private TweenSequence m_StartFloatingSequence;
    private Tween m_FloatingTweener;
    private bool m_IsFloating;
    private bool m_IsHintEnabled = true;
    private Transform m_AnchorToMove;
    private Vector3 _startPosition;

    private bool IsFullyVisible => CurrentWorldObject?.IsVisibleOnScreen(allVisible: true) is true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_AnchorToMove = IfAlive(m_OverrideAnchorToMove) ?? IfAlive(CurrentWorldObject?.Transform) ?? Transform;
        _startPosition = m_AnchorToMove.Position;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        (m_IsBehaviourActive, m_IsFloating) = (true, false);
        var hover = IfAlive(m_FloatingPositionAnchor) ?? m_AnchorToMove;
        m_StartFloatingSequence = Tweens.Sequence()
            .Join(m_AnchorToMove.TweenPositionAxis(1, hover.Position.Y, RISE_DURATION).WithEase(Ease.OutSine))
            .Join(m_AnchorToMove.TweenRotation(hover.Rotation, RISE_DURATION).WithEase(Ease.OutSine))
            .OnCompleted(StartHovering);
        UpdateParticles();
        if (CurrentWorldObject?.GetController<LockedItemController>() is { } prize)
        {
            prize.RegisterLockable(this);
            AtEnd(() => prize.UnRegisterLockable(this));
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
        KillTweens();
        m_IsFloating = false;
        SetParticles(false);
        if (_ResetPositionOnDeactivate)
        {
            m_AnchorToMove.Position = _startPosition;
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_IsFloating && IsFullyVisible)
        {
            m_AnchorToMove.Rotation = Quaternion.AngleAxis(m_RotateSpeed * deltaTime, Vector3.Up) * m_AnchorToMove.Rotation;
        }
    }

    public override void OnVisible()
    {
        base.OnVisible();
        m_FloatingTweener?.Play();
        UpdateParticles();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        m_FloatingTweener?.Pause();
        SetParticles(false);
    }

    public override void EnableHint()
    {
        base.EnableHint();
        m_IsHintEnabled = true;
        UpdateParticles();
    }

    public override void DisableHint()
    {
        base.DisableHint();
        m_IsHintEnabled = false;
        SetParticles(false);
    }

    public void OnUnlockPayoffComplete()
    {
        if (m_IsBehaviourActive)
        {
            UpdateParticles();
        }
    }

    private void StartHovering()
    {
        if (m_IsBehaviourActive)
        {
            m_IsFloating = true;
            m_FloatingTweener = m_AnchorToMove.TweenPositionAxis(1, m_AnchorToMove.Position.Y + m_HoverHeight, m_HoverSpeed)
                .WithEase(Ease.InOutSine).WithLoops(Tween.Endless, TweenLoop.Yoyo);
        }
    }

    private void UpdateParticles()
        => SetParticles(m_IsHintEnabled && IsFullyVisible && IfAlive(m_Context)?.GetCurrentStateBehaviour<WorldObjectPickupBehaviour>() is not { IsObjectShown: false });

    private void SetParticles(bool isPlaying)
    {
        foreach (var particles in m_HoverParticles)
        {
            if (isPlaying)
            {
                IfAlive(particles)?.Play();
            }
            else
            {
                IfAlive(particles)?.Stop();
            }
        }
    }

    private void KillTweens()
    {
        m_StartFloatingSequence?.Kill(complete: true);
        m_FloatingTweener?.Kill(complete: true);
        (m_StartFloatingSequence, m_FloatingTweener) = (null, null);
    }
}
