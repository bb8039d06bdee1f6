using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Breaks a mended thing again, and moves its part back to its first place.</summary>
public class BreakingBehaviour : WorldObjectBehavior
{
    [Authored]
    protected RepairController m_BottomPartController;

    [Authored]
    protected RepairPartController m_TopPartController;

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (Alive(m_BottomPartController) && Alive(m_TopPartController))
        {
            m_BottomPartController.Break();
            m_TopPartController.ResetObject();
        }
    }
}
