using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Slides a thing between two places at that speed.</summary>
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

    // All four or none.
    [Authored]
    protected WorldObjectBehavior _triggerOnRatioDecreased;

    [Authored]
    protected WorldObjectBehavior _triggerOnRatioIncreased;

    [Authored]
    protected WorldObjectBehavior _triggerOnMaxRatio;

    [Authored]
    protected WorldObjectBehavior _triggerOnMinRatio;
}
