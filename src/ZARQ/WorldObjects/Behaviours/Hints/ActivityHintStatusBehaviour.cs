using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Switches the hints of the area while an activity goes on.</summary>
public class ActivityHintStatusBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_TriggerOnActivate;

    [Authored]
    private bool m_OnActivateHintStatus;

    [Authored]
    private bool m_TriggerOnDeactivate;

    [Authored]
    private bool m_OnDeactivateHintStatus;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Switch(m_TriggerOnActivate, m_OnActivateHintStatus);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Switch(m_TriggerOnDeactivate, m_OnDeactivateHintStatus);
    }

    private static void Switch(bool isAsked, bool status)
    {
        if (isAsked)
        {
            Locator.Get<HintService>()?.EnableAreaWorldObjectHints(status);
        }
    }
}
