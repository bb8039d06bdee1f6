using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Lays what one sees of a pup on the slope it stands on, and measures how that moves.</summary>
public class LocalTransformController : BaseCharacterController
{
    public const float DOWN_CAST_ORIGIN_HEIGHT_OFFSET = 2;

    [Authored]
    protected bool m_IsEnabled = true;

    [Authored]
    protected Transform m_LocalTransform;

    /// <summary>Where the ground is felt.</summary>
    [Authored]
    protected List<Transform> m_GroundCastPoints = [];

    /// <summary>Where the vehicle stands while it backs up.</summary>
    [Authored]
    protected Vector3 m_ReverseShift = new(0, 0, -0.7f);

    [AliveOrNull]
    public Transform LocalTransform => m_LocalTransform;

    /// <summary>In the world, in spite of its name.</summary>
    public Vector3 LocalVelocity => Vector3.Zero;

    /// <summary>In degrees a second, to the right above 0.</summary>
    public float TurningSpeed => 0;

    public float TurningRadius => float.MaxValue;

    public List<Transform> GroundCastPoints => m_GroundCastPoints;

    public bool IsEnabled
    {
        get => m_IsEnabled;
        set => m_IsEnabled = value;
    }

    /// <summary>While it is set, nobody can switch the controller.</summary>
    public bool ForceDisable { set { } }

    public void SnapVisualOrientation()
    {
    }

    public void ResetLocalRotation()
    {
    }

    public void OnDirectionChange()
    {
    }

    public void SlowAlignVehicleForward()
    {
    }

    /// <summary>The next velocity is measured from here.</summary>
    public void FakeLocalVelocity(Vector3 position)
    {
    }
}
