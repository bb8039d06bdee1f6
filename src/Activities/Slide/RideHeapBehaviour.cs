using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets all who rode along lie on a heap while its state lasts. Then they go home.</summary>
public sealed class RideHeapBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private RideCompany m_Company;

    /// <summary>The top of the heap.</summary>
    [Authored, Needed]
    private Transform m_Heap;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_Company.PileUp(m_Heap);
        AtEnd(() => IfAlive(m_Company)?.Leave());
        Hold(Pup?.Landed);
    }
}
