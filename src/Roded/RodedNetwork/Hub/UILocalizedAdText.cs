using Engine.Numbers;
using Engine.Objects;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>Says that this is an advertisement, on a ground that grows to the left with the word.</summary>
public sealed class UILocalizedAdText : SceneComponent
{
    private const float WidthOfLetter = 12;

    [Authored, Needed]
    private ZUIText m_AdText;

    [Authored, Needed]
    private ZUIImage m_AdTextColorFill;

    private float? _rectLength;

    public void UpdateAdText()
    {
        var fill = m_AdTextColorFill.RectTransform;
        _rectLength ??= fill.OffsetMin.X;
        fill.OffsetMin = new Vector2(_rectLength.Value - m_AdText.Text.Length * WidthOfLetter / 2, fill.OffsetMin.Y);
    }
}
