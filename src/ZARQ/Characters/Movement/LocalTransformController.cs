using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>Tilts the pup's model with the slope of the ground, and measures its movement.</summary>
public class LocalTransformController : BaseCharacterController
{
    public const float DOWN_CAST_ORIGIN_HEIGHT_OFFSET = 2;

    private const float TILT_SPEED = 5;
    private const float SLOW_ALIGN_DURATION = 1;

    // In frames: one that has stood so long leans as it should, and only looks now and then whether the ground has changed.
    private const int SETTLES_IN = 90;
    private const int LOOKS_EVERY = 20;

    [Authored]
    private bool m_IsEnabled = true;

    [Authored]
    private Transform m_LocalTransform;

    /// <summary>The height of the ground is measured at these points.</summary>
    [Authored]
    private List<Transform> m_GroundCastPoints = [];

    /// <summary>The offset of the vehicle while it drives in reverse.</summary>
    [Authored]
    private Vector3 m_ReverseShift = new(0, 0, -0.7f);

    private NavigationController m_NavigationController;
    private Tween m_MoveTweener;
    private bool m_IsReverseShifted;
    private bool _forceDisable;
    private Vector3 m_PreviousPosition;
    private Vector3 m_PreviousForward;
    private Vector3 m_StandsAt;
    private Quaternion m_StandsTurned;
    private int m_StandsFor;

    [AliveOrNull]
    public Transform LocalTransform => IfAlive(m_LocalTransform);

    /// <summary>In world space, despite the name.</summary>
    public Vector3 LocalVelocity { get; private set; }

    /// <summary>In degrees a second; positive to the right.</summary>
    public float TurningSpeed { get; private set; }

    public float TurningRadius { get; private set; }

    public List<Transform> GroundCastPoints => m_GroundCastPoints;

    public bool IsEnabled
    {
        get => m_IsEnabled;
        set
        {
            ResetCachedValues();
            m_IsEnabled = _forceDisable ? m_IsEnabled : value;
        }
    }

    /// <summary>While it is set, nobody can switch the controller.</summary>
    public bool ForceDisable
    {
        set
        {
            _forceDisable = value;
            ResetCachedValues();
            m_IsEnabled |= !value;
        }
    }

    private bool IsBackingUp => m_NavigationController.CurrentMovingDirection == NavigationController.eMovingDirection.BACKWARD;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_NavigationController = character.GetCharacterController<NavigationController>();
        ResetCachedValues();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_NavigationController = null;
        m_MoveTweener?.Kill();
    }

    public override void UpdateController(float deltaTime)
    {
        if (deltaTime > 0 && Alive(m_LocalTransform))
        {
            MeasureTurning(deltaTime);
            LocalVelocity = (m_LocalTransform.Position - m_PreviousPosition) / deltaTime;
            m_PreviousPosition = m_LocalTransform.Position;
        }
    }

    public override void LateUpdateController(float deltaTime)
    {
        if (m_IsEnabled && !HasSettled())
        {
            Tilt(false, deltaTime);
        }
    }

    public void SnapVisualOrientation() => Tilt(true, 0);

    public void ResetLocalRotation() => m_LocalTransform.LocalRotation = Quaternion.Identity;

    /// <summary>The pup's root has turned round; the model keeps its place.</summary>
    public void OnDirectionChange()
    {
        if (!IsBackingUp && m_IsReverseShifted)
        {
            ShiftVisual(m_LocalTransform.LocalPosition, Vector3.Zero);
        }
        else if (IsBackingUp && !m_IsReverseShifted)
        {
            ShiftVisual(m_ReverseShift, m_ReverseShift);
        }
        SnapVisualOrientation();
    }

    public void SlowAlignVehicleForward()
    {
        if (!IsBackingUp && m_IsReverseShifted)
        {
            m_MoveTweener = m_LocalTransform.TweenLocalPosition(Vector3.Zero, SLOW_ALIGN_DURATION);
            m_IsReverseShifted = false;
        }
    }

    /// <summary>Sets the place from which the next velocity is measured, for code that moves the ground instead of the pup.</summary>
    public void FakeLocalVelocity(Vector3 position) => m_PreviousPosition = position;

    private void ShiftVisual(Vector3 rootShift, Vector3 visualPlace)
    {
        m_MoveTweener?.Kill();
        m_Character.Transform.Position -= m_LocalTransform.Parent.DirectionToWorld(rootShift);
        m_LocalTransform.LocalPosition = visualPlace;
        m_IsReverseShifted = !m_IsReverseShifted;
    }

    private void MeasureTurning(float deltaTime)
    {
        var forward = m_LocalTransform.Forward;
        var angle = Vector3.Angle(m_PreviousForward, forward);
        TurningSpeed = angle / deltaTime * (Vector3.Dot(m_PreviousForward, m_LocalTransform.Right) >= 0 ? -1 : 1);
        var moved = Vector3.Distance(m_LocalTransform.Position, m_PreviousPosition);
        // Degrees in place of radians: all code that reads the radius is tuned to these values.
        TurningRadius = angle == 0 || moved == 0 ? float.MaxValue : moved * 0.5f / System.MathF.Sin(angle * 0.5f);
        m_PreviousForward = forward;
    }

    private bool HasSettled()
    {
        var (place, turn) = (m_Character.Transform.Position, m_Character.Transform.Rotation);
        m_StandsFor = place.Equals(m_StandsAt) && turn.Equals(m_StandsTurned) ? m_StandsFor + 1 : 0;
        (m_StandsAt, m_StandsTurned) = (place, turn);
        return m_StandsFor > SETTLES_IN && m_StandsFor % LOOKS_EVERY != 0;
    }

    private void Tilt(bool snaps, float deltaTime)
    {
        if (Alive(m_NavigationController) && Alive(m_Character) && Alive(m_LocalTransform))
        {
            FollowTerrainHelper.SnapToTerrain(m_Character.Transform, m_LocalTransform, m_GroundCastPoints, true, snaps, IsBackingUp, deltaTime, TILT_SPEED, DOWN_CAST_ORIGIN_HEIGHT_OFFSET);
        }
    }

    private void ResetCachedValues()
    {
        if (Alive(m_LocalTransform))
        {
            (m_PreviousPosition, m_PreviousForward) = (m_LocalTransform.Position, m_LocalTransform.Forward);
        }
        (TurningSpeed, TurningRadius) = (0, 0);
    }
}
