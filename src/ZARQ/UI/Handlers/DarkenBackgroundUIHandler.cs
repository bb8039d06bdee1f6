using Engine.Motion;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Darkens the game behind what is to be looked at.</summary>
public class DarkenBackgroundUIHandler : UIHandler
{
    [Authored]
    protected TimelineAsset m_ShowClip;

    [Authored]
    protected TimelineAsset m_HideClip;

    [Authored]
    protected TimelinePlayer m_Timeline;
}
