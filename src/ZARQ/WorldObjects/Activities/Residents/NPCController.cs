using Engine.Objects;
using ZARQ.NPC;

namespace ZARQ.WorldObjects;

/// <summary>Somebody who lives in the town.</summary>
public class NPCController : WorldObjectBaseController
{
    [Authored]
    protected eNPCType m_NPCType;

    public eNPCType NPCType => m_NPCType;
}
