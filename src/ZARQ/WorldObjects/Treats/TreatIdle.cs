using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A treat that turns in the air until a pup comes for it.</summary>
public class TreatIdle : WorldObjectBehavior
{
    [Authored]
    protected Transform m_RotationAnchor;

    /// <summary>Seconds for one way up or down.</summary>
    [Authored]
    protected float m_HoverSpeed = 0.8f;

    [Authored]
    protected float m_HoverHeight = 0.2f;
}
