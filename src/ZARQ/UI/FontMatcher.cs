using Engine.Objects;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>A title keeps the first size that fitted, so that it doesn't jump with each word.</summary>
public class FontMatcher : SceneComponent
{
    [Authored]
    private ZUIText m_Title;

    protected override void OnFrame()
    {
        if (Alive(m_Title) && m_Title.ComponentEnabled && m_Title.FitsSize && m_Title.Layout.FontSize is > 0 and var size)
        {
            m_Title.FitsSize = false;
            m_Title.FontSize = size;
        }
    }
}
