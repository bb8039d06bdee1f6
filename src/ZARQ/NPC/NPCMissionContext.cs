using Engine.Objects;
using ZARQ.Services;
using ZARQ.StateMachines;

namespace ZARQ.NPC;

/// <summary>Leads a resident's errand from the call to the thanks. What its states do belongs to the service.</summary>
public sealed class NPCMissionContext : MachineContext
{
    [Authored, Needed]
    private NPCMissionService m_MissionService;

    public NPCMissionService MissionService => m_MissionService;
}
