using Engine.Numbers;
using Engine.Objects;

namespace Roded.RodedNetwork.Hub;

/// <summary>Holds the content of an upright popup, which can reduce the popup's height.</summary>
public sealed class UIContentContainer : SceneComponent
{
    [Authored, Needed]
    private RectTransform m_PanelTransform;

    /// <summary>The coloured ground behind the panel.</summary>
    [Authored, Needed]
    private RectTransform m_BlurbTransform;

    public void AdjustPanelHeight(float by) => m_PanelTransform.SizeDelta += new Vector2(0, by);

    public void AdjustBlurbPosition(float by) => m_BlurbTransform.SizeDelta += new Vector2(0, by);
}
