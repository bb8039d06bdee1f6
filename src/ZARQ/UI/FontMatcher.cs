using Engine.Objects;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>A title keeps the first size that fitted.</summary>
public class FontMatcher : SceneComponent
{
    [Authored]
    protected ZUIText m_Title;
}
