using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A projectile, which calls back once when it reaches its target.</summary>
public class ShootableObject : SceneComponent
{
    [Authored]
    private Vector3 _shootAnchorOffset;

    /// <summary>Straight on, as many metres a second as the duration says, instead of in an arc.</summary>
    [Authored]
    private bool _speedBasedMovement;

    /// <summary>In metres.</summary>
    [Authored]
    private float _stoppingDistance = 0.5f;

    /// <summary>Only for projectiles that fall to the ground at their target.</summary>
    [Authored]
    private RigidBody m_RigidBody;

    [Authored]
    private Collider m_Collider;

    [Authored]
    private bool m_DestroyOnArrival = true;

    [Authored]
    private bool m_DelayDestroyOnArrival;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_DelayTime = 1;

    [Authored]
    private bool m_LookAtTargetOnUpdate;

    /// <summary>Leaves late in the next frame, after everything has moved.</summary>
    [Authored]
    private bool m_StartShootingSequenceInLateUpdate;

    [Authored]
    private List<ParticleEmitter> m_ParticlesOnLaunch = [];

    private readonly ManualUpdateTimer m_DelayTimer = new(0);
    private readonly ManualUpdateTimer _arriveTimer = new(0);
    private Tween m_Sequence;
    private Action<ShootableObject, ShootableBehavior> m_OnArrivedAction;
    private ShootableBehavior m_LastShootable;
    private float m_HeightStrength;
    private float m_StartHeight;
    private float m_EndHeight;
    private float m_Duration = 0.75f;
    private bool m_IsDestroyed;
    private bool _moveInUpdate;
    private bool _isSequencePlayed;

    protected Vector3 TargetPosition { get; private set; }

    protected bool IsDestroyed => m_IsDestroyed;

    protected bool DestroysOnArrival
    {
        set => m_DestroyOnArrival = value;
    }

    [AliveOrNull]
    protected RigidBody Body => IfAlive(m_RigidBody);

    [AliveOrNull]
    protected Collider Collider => IfAlive(m_Collider);

    /// <summary>How much of its flight is over, 0 to 1.</summary>
    protected float FlightRatio => m_Sequence?.ElapsedRatio ?? 1;

    /// <param name="heightStrength">In metres above the straight line, halfway.</param>
    /// <param name="duration">Seconds in the air.</param>
    public virtual void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        _isSequencePlayed = false;
        Transform.Position += _shootAnchorOffset;
        Prepare(target, targetPosition, heightStrength, duration, onArrived);
        m_Sequence?.Kill();
        if (_speedBasedMovement)
        {
            _moveInUpdate = true;
            _arriveTimer.Start(duration);
            return;
        }
        m_Sequence = Tweens.Sequence()
            .Append(Transform.TweenPositionAxis(0, targetPosition.X, duration).WithEase(Ease.Linear))
            .Join(Transform.TweenPositionAxis(2, targetPosition.Z, duration).WithEase(Ease.Linear))
            .OnUpdated(UpdateVelocity)
            .OnCompleted(OnArrived);
        if (m_StartShootingSequenceInLateUpdate)
        {
            m_Sequence.Pause();
        }
        else
        {
            BeginFlight();
        }
    }

    public virtual void Stop(bool callOnArrived, bool destroy)
    {
        _arriveTimer.Stop();
        _arriveTimer.OnDone = null;
        _moveInUpdate = false;
        if (callOnArrived)
        {
            TellArrival();
        }
        m_OnArrivedAction = null;
        m_Sequence?.Kill();
        if (destroy && !m_IsDestroyed)
        {
            m_DelayTimer.OnDone = null;
            DestroyMe();
        }
    }

    /// <summary>For projectiles that another object shows: this one only waits for its time, then arrives.</summary>
    protected void BeginWithoutFlight(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        Prepare(target, targetPosition, heightStrength, duration, onArrived);
        BeginFlight();
    }

    /// <summary>Height and direction, in each step of the flight.</summary>
    protected virtual void UpdateVelocity()
    {
        var ratio = FlightRatio;
        var fromMiddle = 2 * ratio - 1;
        var height = Maths.Lerp(m_StartHeight, m_EndHeight, ratio) + m_HeightStrength * (1 - fromMiddle * fromMiddle);
        if (!float.IsNaN(height))
        {
            Transform.Position = Transform.Position with { Y = height };
        }
        LookAtTarget();
    }

    protected virtual void OnArrived()
    {
        PlaySFX();
        _arriveTimer.Stop();
        _arriveTimer.OnDone = null;
        m_Sequence?.Kill();
        TellArrival();
        m_ParticlesOnLaunch.ForEach(static particles => particles.Stop());
        if (!m_DestroyOnArrival)
        {
            return;
        }
        if (m_DelayDestroyOnArrival)
        {
            m_DelayTimer.Start(m_DelayTime);
        }
        else
        {
            DestroyMe();
        }
    }

    protected virtual void DestroyMe()
    {
        m_IsDestroyed = true;
        if (Alive(this))
        {
            Destroy(SceneObject);
        }
    }

    /// <summary>How it sounds when it arrives.</summary>
    protected virtual void PlaySFX()
    {
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        m_DelayTimer.UpdateTimer(Clock.Delta);
        _arriveTimer.UpdateTimer(Clock.Delta);
        if (_moveInUpdate)
        {
            MoveOn();
        }
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (m_StartShootingSequenceInLateUpdate && !_isSequencePlayed && m_Sequence is { IsPlaying: false, IsDone: false })
        {
            m_Sequence.Play();
            BeginFlight();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (m_DelayTimer.OnDone, _arriveTimer.OnDone, m_OnArrivedAction) = (null, null, null);
        m_Sequence?.Kill();
    }

    private void Prepare(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        m_LastShootable = target;
        (m_DelayTimer.OnDone, _arriveTimer.OnDone) = (DestroyMe, OnArrived);
        m_DelayTimer.IsHandlingPauseManager = _arriveTimer.IsHandlingPauseManager = true;
        (TargetPosition, m_HeightStrength, m_Duration, m_OnArrivedAction) = (targetPosition, heightStrength, duration, onArrived);
        (m_StartHeight, m_EndHeight) = (Transform.Position.Y, targetPosition.Y);
        m_ParticlesOnLaunch.ForEach(static particles => particles.Play());
    }

    private void BeginFlight()
    {
        _isSequencePlayed = true;
        _arriveTimer.Start(m_Duration);
    }

    private void MoveOn()
    {
        var way = TargetPosition - Transform.Position;
        if (way.Length <= _stoppingDistance)
        {
            _moveInUpdate = false;
            OnArrived();
            return;
        }
        LookAtTarget();
        Transform.Position += way.Normalized * (Clock.Delta * m_Duration);
    }

    private void LookAtTarget()
    {
        if (m_LookAtTargetOnUpdate)
        {
            Transform.LookAt(TargetPosition);
        }
    }

    private void TellArrival()
    {
        var told = m_OnArrivedAction;
        m_OnArrivedAction = null;
        Guard.Raise(told, this, m_LastShootable);
    }
}
