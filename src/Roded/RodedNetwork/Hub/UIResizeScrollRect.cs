using Engine.Numbers;
using Engine.Objects;

namespace Roded.RodedNetwork.Hub;

/// <summary>Makes the list of games lower where it shares the popup with something else.</summary>
public sealed class UIResizeScrollRect : SceneComponent
{
    private const float SharedBottom = -275;

    /// <summary>Hangs from the top of the popup.</summary>
    [Authored, Needed]
    private RectTransform m_ScrollRect;

    protected override void OnFirstFrame()
    {
        if (Transform.Parent.ChildCount > 1)
        {
            m_ScrollRect.OffsetMin = new Vector2(m_ScrollRect.OffsetMin.X, SharedBottom);
        }
    }
}
