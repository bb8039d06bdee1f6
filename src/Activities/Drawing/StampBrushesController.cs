using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The bowls of small things for a surface.</summary>
public class StampBrushesController : BaseBrushesController<StampBrushBehaviour>
{
    [Authored, Needed]
    private StampController m_StampController;

    [Authored]
    private string m_UnselectedStateNameForStampBehaviours = "Idle";

    [Authored]
    private string m_SelectedStateNameForStampBehaviours = "Selected";

    protected override (string Selected, string Unselected) States => (m_SelectedStateNameForStampBehaviours, m_UnselectedStateNameForStampBehaviours);

    public void RegisterStampBrushBehaviour(StampBrushBehaviour brush) => Register(brush);

    public void UnregisterStampBrushBehaviour(StampBrushBehaviour brush) => m_Brushes.Remove(brush);

    protected override void PassOn(StampBrushBehaviour brush) => m_StampController.SetBrush(brush);
}
