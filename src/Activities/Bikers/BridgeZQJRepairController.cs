using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>One half of a broken bridge. Neither half counts as whole while the other still lacks a part.</summary>
public class BridgeZQJRepairController : TrailPackRepairController
{
    [Authored]
    private WorldObject m_OtherWorldObject;

    [Authored]
    private WorldObjectState m_OtherWorldObjectState;

    public override bool IsRepaired => base.IsRepaired && IsIn(m_OtherWorldObject, m_OtherWorldObjectState);
}
