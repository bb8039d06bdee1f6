using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Bakes the things on a pizza. The timeline that shows the oven tells when they are done.</summary>
public class PizzaCookingBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<PizzaStampController> m_PizzaStampControllers = [];

    /// <summary>They are done as soon as the state begins, and it doesn't wait for a timeline.</summary>
    [Authored]
    private bool m_SnapCooking;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_PizzaStampControllers.ForEach(surface => IfAlive(surface)?.Cook(m_SnapCooking));
    }

    public void OnCookingDone()
    {
        // The timeline tells all of them, and that state has just begun.
        if (!m_SnapCooking)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
