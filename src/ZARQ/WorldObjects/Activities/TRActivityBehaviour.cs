using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup eat a treat close up, and goes on when that is over.</summary>
public class TRActivityBehaviour : WorldObjectBehavior
{
    [Authored]
    protected TRTreatVisual m_TRTreatVisual;

    [Authored]
    protected bool m_ForceEndStateOnReturnedFromPopup = true;

    [Authored]
    protected bool m_ReActivateTRTreatVisualOnReturned = true;

    /// <summary>Something stands in for the treat while it is away.</summary>
    [Authored]
    protected bool m_CreateTreatVisualCloneDuringPopup;

    public virtual void OnReturnedFromTreatPopup()
    {
    }
}
