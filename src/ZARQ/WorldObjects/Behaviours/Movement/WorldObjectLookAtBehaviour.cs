using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns its object to the pup or to something else.</summary>
public class WorldObjectLookAtBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_LookAtCurrentCharacter;

    [Authored]
    protected Transform m_LookAtTransform;

    /// <summary>Which part of the turn it makes in a second.</summary>
    [Authored]
    protected float m_RotateSpeed = 1;

    /// <summary>Looks after it, not only to where it was.</summary>
    [Authored]
    protected bool m_RefreshTargetOnUpdate;

    private Vector3? m_LookAtTarget;

    protected internal override bool NeedsUpdates => CurrentWorldObject is not { MayBeSeen: false };

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_RefreshTargetOnUpdate)
        {
            Refresh();
        }
        if (m_LookAtTarget is { } target)
        {
            IfAlive(CurrentWorldObject)?.Transform.TurnTo(target, m_RotateSpeed * deltaTime);
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Refresh();
    }

    private void Refresh() => m_LookAtTarget = m_LookAtCurrentCharacter ? Pup?.Transform.Position : IfAlive(m_LookAtTransform)?.Position;
}
