using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows the cancel button.</summary>
public class WorldObjectInteractionShowCancelBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;
}
