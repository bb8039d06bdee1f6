using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A thing that shots push until it is mended.</summary>
public class ProjectilePushFixableBehaviour : FerrisWheelFixableGameplayBehaviour
{
    [Authored]
    protected TimelinePlayer m_VisualChangeTimeline;

    public TimelinePlayer VisualChangeTimeline => m_VisualChangeTimeline;
}
