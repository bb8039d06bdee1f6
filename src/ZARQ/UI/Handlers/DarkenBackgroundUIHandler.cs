using Engine.Motion;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Darkens the game behind an important control.</summary>
public class DarkenBackgroundUIHandler : UIHandler
{
    [Authored]
    private TimelineAsset m_ShowClip;

    [Authored]
    private TimelineAsset m_HideClip;

    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    protected override void OnShowing()
    {
        base.OnShowing();
        m_Timeline.Play(m_ShowClip);
    }

    protected override void OnHiding()
    {
        if (IsShowing)
        {
            m_Timeline.Play(m_HideClip);
        }
        base.OnHiding();
    }
}
