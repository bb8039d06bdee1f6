using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Of two halves neither is whole while the other lacks something.</summary>
public class BridgeZQJRepairController : TrailPackRepairController
{
    [Authored]
    private WorldObject m_OtherWorldObject;

    [Authored]
    private WorldObjectState m_OtherWorldObjectState;

    public override bool IsRepaired => base.IsRepaired && IsIn(m_OtherWorldObject, m_OtherWorldObjectState);
}
