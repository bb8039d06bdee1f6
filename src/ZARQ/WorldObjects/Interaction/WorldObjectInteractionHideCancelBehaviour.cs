using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Hides the cancel button.</summary>
public class WorldObjectInteractionHideCancelBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;
}
