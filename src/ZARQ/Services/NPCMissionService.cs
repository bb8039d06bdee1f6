using ZARQ.NPC;

namespace ZARQ.Services;

/// <summary>What the people of the town ask the pups to find. They ask for nothing yet.</summary>
public class NPCMissionService : SerializedService
{
    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.NPCMission;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.NPCMission;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.NPCMission;

    /// <summary>Somebody waves and waits for an answer.</summary>
    public bool IsMissionCalling => false;

    /// <summary>A pup is about to do what somebody has asked.</summary>
    public bool IsMissionAccepted => false;

    /// <summary>Whose mission goes on or waits to begin; null when nobody has asked.</summary>
    public NPCMissionProgressionData CurrentMissionData => null;

    /// <summary>Who calls while another's mission goes on.</summary>
    public NPCMissionProgressionData CallerMissionData => null;

    public eNPCType CurrentMissionGiver => CurrentMissionData?.MissionGiver ?? eNPCType.NONE;

    /// <summary>The mission begins by itself as soon as the pup arrives.</summary>
    public bool HasMissionAwaitingToAutoStart { get; set; }

    /// <summary>Makes the caller's mission the one that goes on.</summary>
    public void StartCallerMission()
    {
    }

    public void StartGame()
    {
    }

    /// <summary>Who leaves the town gives up what was asked.</summary>
    public void ProcessClosingScene()
    {
    }
}
