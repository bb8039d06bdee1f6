using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The brushes for drawing on a surface.</summary>
public class DrawBrushesController : BaseBrushesController<DrawBrushBehaviour>
{
    [Authored, Needed]
    private DrawController m_DrawController;

    [Authored]
    private string m_UnselectedStateNameForDrawBehaviours = "Idle";

    [Authored]
    private string m_SelectedStateNameForDrawBehaviours = "Selected";

    protected override (string Selected, string Unselected) States => (m_SelectedStateNameForDrawBehaviours, m_UnselectedStateNameForDrawBehaviours);

    public void RegisterDrawBrushBehaviour(DrawBrushBehaviour brush) => Register(brush);

    public void UnregisterDrawBrushBehaviour(DrawBrushBehaviour brush) => m_Brushes.Remove(brush);

    protected override void PassOn(DrawBrushBehaviour brush) => m_DrawController.SetBrush(brush);
}
