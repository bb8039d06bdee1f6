using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI;

/// <summary>A point to reach; it pops when it is there.</summary>
public class MinigameDot : SceneComponent
{
    private static readonly Vector3 DOT_SCALE_UP = new(2, 2, 2);

    private const float GrowSeconds = 0.5f;
    private const float ShrinkSeconds = 0.25f;

    /// <summary>Visible when the dot is filled.</summary>
    [Authored, Needed]
    protected Image m_FillDotRenderer;

    private Tween m_ScaleSequence;
    private bool m_CustomColorRampApplied;

    /// <summary>Counts from now on until the dot is hidden.</summary>
    public void SetCustomColorRamp(Color customColor)
    {
        if (!m_CustomColorRampApplied)
        {
            m_CustomColorRampApplied = true;
            m_FillDotRenderer.Color = customColor;
        }
    }

    public void ShowDot(Color color)
    {
        if (!m_CustomColorRampApplied)
        {
            m_FillDotRenderer.Color = color;
        }
        if (m_FillDotRenderer.SceneObject.ActiveSelf)
        {
            return;
        }
        var fill = m_FillDotRenderer.Transform;
        fill.SceneObject.SetActive(true);
        fill.LocalScale = Vector3.Zero;
        m_ScaleSequence?.Kill();
        m_ScaleSequence = fill.TweenScale(DOT_SCALE_UP, GrowSeconds).OnCompleted(() => m_ScaleSequence = fill.TweenScale(Vector3.One, ShrinkSeconds));
    }

    public void HideDot()
    {
        m_CustomColorRampApplied = false;
        m_ScaleSequence?.Kill();
        m_FillDotRenderer.SceneObject.SetActive(false);
    }

    protected override void OnDestroyed() => m_ScaleSequence?.Kill();
}
