using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Slides a thing between two places, at a speed that triggers raise and that falls with time.</summary>
public class CurveControlledMovementBehaviour : BaseTimeControlledCurveBehaviour
{
    [Authored]
    protected Transform m_ObjectToMoveAnchor;

    [Authored]
    protected Transform m_PathMinAnchor;

    [Authored]
    protected Transform m_PathMaxAnchor;

    [Authored]
    protected float m_StartingPlacementRatio = 0.5f;

    /// <summary>Frees it from the lower end, where it would stick.</summary>
    [Authored]
    protected bool _centerCurveOnEdgeHit;

    [Authored]
    protected float _centerCurve = 0.5f;

    [Authored]
    protected bool _rotateFaceTowardsDirection;

    [Authored]
    protected float _angleSeparation = 5;

    [Authored]
    protected float _rotationSpeed = 0.25f;

    /// <summary>Degrees.</summary>
    [Authored]
    protected float _angleClamp = 20;

    // Content sets all four of these, or none.
    [Authored]
    protected WorldObjectBehavior _triggerOnRatioDecreased;

    [Authored]
    protected WorldObjectBehavior _triggerOnRatioIncreased;

    [Authored]
    protected WorldObjectBehavior _triggerOnMaxRatio;

    [Authored]
    protected WorldObjectBehavior _triggerOnMinRatio;

    private float m_CurrentPlacementRatio;
    private float _previousRatio;
    private bool _triggerBehavioursSet;
    private bool _movingToMinRatio;

    private float CurrentPlacementRatio
    {
        get => m_CurrentPlacementRatio;
        set
        {
            var change = value - m_CurrentPlacementRatio;
            m_CurrentPlacementRatio = value;
            if (_triggerBehavioursSet)
            {
                TellOfChange(change);
            }
        }
    }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _triggerBehavioursSet = Alive(_triggerOnRatioDecreased) && Alive(_triggerOnRatioIncreased) && Alive(_triggerOnMaxRatio) && Alive(_triggerOnMinRatio);
    }

    protected override void ResetValues()
    {
        base.ResetValues();
        CurrentPlacementRatio = m_StartingPlacementRatio;
        Reposition(0);
    }

    protected override void ApplyCurveValue(float deltaTime)
    {
        base.ApplyCurveValue(deltaTime);
        // Below 0 it slides back.
        var speed = CurrentCurveValue;
        CurrentPlacementRatio = Maths.Clamp01(m_CurrentPlacementRatio + speed * deltaTime);
        if (_centerCurveOnEdgeHit && Math.Abs(speed - _previousRatio) < 0.001f && m_CurrentPlacementRatio <= 0)
        {
            m_CurrentCurveRatio = _centerCurve;
        }
        _previousRatio = speed;
        Reposition(deltaTime);
    }

    private void Reposition(float deltaTime)
    {
        if (!Alive(m_ObjectToMoveAnchor) || !Alive(m_PathMinAnchor) || !Alive(m_PathMaxAnchor))
        {
            return;
        }
        var from = m_ObjectToMoveAnchor.Position;
        m_ObjectToMoveAnchor.Position = Vector3.Lerp(m_PathMinAnchor.Position, m_PathMaxAnchor.Position, m_CurrentPlacementRatio);
        if (_rotateFaceTowardsDirection && deltaTime > 0)
        {
            var facing = Quaternion.Look(m_ObjectToMoveAnchor.Position - from + new Vector3(0, 0, _angleSeparation), Vector3.Up);
            m_ObjectToMoveAnchor.Rotation = Quaternion.Slerp(m_ObjectToMoveAnchor.Rotation, facing, _rotationSpeed * deltaTime);
            var angles = m_ObjectToMoveAnchor.LocalEuler;
            var pitch = angles.X > 180 ? angles.X - 360 : angles.X;
            m_ObjectToMoveAnchor.LocalEuler = new Vector3(Math.Clamp(pitch, -_angleClamp, _angleClamp), angles.Y, angles.Z);
        }
    }

    private void TellOfChange(float change)
    {
        var isMovingToMin = change < 0 || m_CurrentPlacementRatio <= 0;
        var hasTurned = isMovingToMin != _movingToMinRatio;
        _movingToMinRatio = isMovingToMin;
        if (change == 0)
        {
            return;
        }
        if (hasTurned)
        {
            (change < 0 ? _triggerOnRatioDecreased : _triggerOnRatioIncreased).TriggerBehavior();
        }
        if (m_CurrentPlacementRatio is <= 0 or >= 1)
        {
            (change < 0 ? _triggerOnMinRatio : _triggerOnMaxRatio).TriggerBehavior();
        }
    }
}
