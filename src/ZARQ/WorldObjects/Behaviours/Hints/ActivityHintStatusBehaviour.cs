using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Switches the hints of the area off while an activity goes on.</summary>
public class ActivityHintStatusBehaviour : PassingChangeBehavior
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

    private void Switch(bool isAsked, bool status)
    {
        if (isAsked)
        {
            SetHeld(Locator.Get<HintService>()?.AreaHintsOff, !status);
        }
    }
}
