using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns the pup once to where an object is at that moment.</summary>
public class CurrentCharacterLookAtBehaviour : SelfTriggeringBehavior
{
    /// <summary>Which part of the turn it makes in a second.</summary>
    [Authored]
    protected float m_RotateSpeed = 1;

    [Authored]
    protected Transform m_LookAtTransform;

    [Authored]
    protected bool m_ClearTargetOnDeactivate;

    private Vector3? m_LookAtTarget;

    public CurrentCharacterLookAtBehaviour() => m_TriggerOnActivate = true;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_LookAtTarget is { } target)
        {
            Pup?.Transform.TurnTo(target, m_RotateSpeed * deltaTime);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_ClearTargetOnDeactivate)
        {
            m_LookAtTarget = null;
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_LookAtTarget = IfAlive(m_LookAtTransform)?.Position;
    }
}
