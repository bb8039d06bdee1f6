using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns a thing evenly while its state lasts, like the sails of a mill.</summary>
public class WorldObjectRotationBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Transform m_ObjectToRotate;

    /// <summary>Its direction is the axis, its length the speed in degrees a second.</summary>
    [Authored]
    protected Vector3 m_RotationSpeed = Vector3.Up;

    [Authored]
    protected bool m_ResetOnDeactivate = true;

    /// <summary>About an axis of the world, not its own.</summary>
    [Authored]
    protected bool m_GlobalRotation = true;

    private Quaternion m_InitialRotation;

    protected internal override bool NeedsUpdates => CurrentWorldObject is not { MayBeSeen: false };

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!Alive(m_ObjectToRotate))
        {
            return;
        }
        var turn = Quaternion.AngleAxis(m_RotationSpeed.Length * deltaTime, m_RotationSpeed.Normalized);
        m_ObjectToRotate.Rotation = m_GlobalRotation ? turn * m_ObjectToRotate.Rotation : m_ObjectToRotate.Rotation * turn;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_InitialRotation = IfAlive(m_ObjectToRotate)?.Rotation ?? Quaternion.Identity;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_ResetOnDeactivate)
        {
            IfAlive(m_ObjectToRotate)?.Rotation = m_InitialRotation;
        }
    }
}
