namespace ZARQ.NPC;

/// <summary>There is no mission.</summary>
public sealed class MissionIdleState : NPCMissionState
{
}
