using Engine.Objects;
using ZARQ.Services;
using ZARQ.StateMachines;

namespace ZARQ.NPC;

/// <summary>Runs the states of a mission, from the resident's call to the thanks. The states work on the service.</summary>
public sealed class NPCMissionContext : MachineContext
{
    [Authored, Needed]
    private NPCMissionService m_MissionService;

    public NPCMissionService MissionService => m_MissionService;
}
