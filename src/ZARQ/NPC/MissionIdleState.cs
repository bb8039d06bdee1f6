namespace ZARQ.NPC;

/// <summary>Nobody needs anything.</summary>
public sealed class MissionIdleState : NPCMissionState
{
}
