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

    protected virtual void RegisterOverride()
    {
    }

    protected virtual void UnregisterOverride()
    {
    }

    protected virtual void TriggerOverrideBehavior()
    {
    }
}
