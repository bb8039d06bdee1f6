using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>While its state lasts, the cancel button leads to a state instead of out of the activity.</summary>
public class WorldObjectInteractionCancelOverrideBehaviour : WorldObjectBehavior
{
    /// <summary>The object's own when there is none.</summary>
    [Authored]
    protected WorldObjectInteractionController m_WorldObjectInteractionController;

    [Authored]
    protected WorldObject m_WorldObject;

    [Authored]
    protected WorldObjectState m_CancelStateOverrride;

    [Authored]
    protected bool m_RemoveOverrideOnDeactivate = true;

    [Authored]
    protected bool m_RemoveOverrideOnActionCall = true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_WorldObject = IfAlive(m_WorldObject) ?? CurrentWorldObject;
        FindOwn(ref m_WorldObjectInteractionController);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        RegisterOverride();
        if (m_RemoveOverrideOnDeactivate)
        {
            AtEnd(UnregisterOverride);
        }
    }

    protected virtual void RegisterOverride() => IfAlive(m_WorldObjectInteractionController)?.OnCancelOverrideAction += TriggerOverrideBehavior;

    protected virtual void UnregisterOverride() => IfAlive(m_WorldObjectInteractionController)?.OnCancelOverrideAction -= TriggerOverrideBehavior;

    protected virtual void TriggerOverrideBehavior()
    {
        if (m_RemoveOverrideOnActionCall)
        {
            UnregisterOverride();
        }
        if (Alive(m_CancelStateOverrride))
        {
            IfAlive(m_WorldObject)?.Context?.SetState(m_CancelStateOverrride);
        }
    }
}
