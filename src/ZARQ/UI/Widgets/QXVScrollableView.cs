using Engine;
using Engine.Objects;
using Roded.UI.Components;

namespace ZARQ.UI.Widgets;

/// <summary>A window onto something longer, which can roll past by itself from its end to its beginning.</summary>
public sealed class QXVScrollableView : ScrollableView
{
    [Authored]
    private float m_Speed = -1250;

    private bool m_StartScrolling;

    public void DoScrollUp()
    {
        Refresh();
        SnapBottomOrRight();
        m_StartScrolling = true;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (m_StartScrolling && Push(Clock.Delta * m_Speed))
        {
            m_StartScrolling = false;
        }
    }
}
