namespace ZARQ.NPC;

/// <summary>How far a mission is. The numbers are kept in saves.</summary>
public enum eMissionProgressionState
{
    NONE = 0,
    IDLE = 1,
    NOT_READY = 2,
    STANDBY = 3,
    ACTIVE = 4,
    CANCELLED = 5,
}

/// <summary>What one resident has asked for, and asks for next.</summary>
public sealed class NPCMissionProgressionData
{
    public eNPCType MissionGiver { get; init; }

    public eMissionProgressionState MissionProgressionState { get; init; }
}
