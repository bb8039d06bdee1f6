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

    public void StartGame()
    {
    }

    /// <summary>Who leaves the town gives up what was asked.</summary>
    public void ProcessClosingScene()
    {
    }
}
