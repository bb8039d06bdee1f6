using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Switches the hints of the area while an activity goes on.</summary>
public class ActivityHintStatusBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_OnActivateHintStatus;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected bool m_OnDeactivateHintStatus;
}
