using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The pup holds its water on the thing while the player pumps.</summary>
public class WaterCanonStreamBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Transform m_TargetAnchor;

    /// <summary>A second, of the whole.</summary>
    [Authored]
    protected float m_ProgressionSpeed = 0.2f;
}
