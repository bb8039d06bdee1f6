using Engine.Objects;
using Roded.Touches;

namespace ZARQ.WorldObjects;

/// <summary>Switches touches off or on.</summary>
public class TouchManagerBehaviour : PassingChangeBehavior
{
    [Authored]
    protected bool m_SetHandlingTouches;

    [Authored]
    protected bool m_IsHandlingTouches;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_SetHandlingTouches)
        {
            SetHeld(TouchManager.Existing?.TouchesOff, !m_IsHandlingTouches);
        }
    }
}
