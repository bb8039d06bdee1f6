using ZARQ.GameScene;
using ZARQ.Services;

namespace ZARQ.Missions;

/// <summary>The missions that the pups' leader calls them to. There are none yet.</summary>
public class HeroModeService : SerializedService
{
    public static bool IsMissionPayoffPending => false;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.HeroMission;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.HeroMission;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.HeroMission;

    /// <summary>From here on the leader may call.</summary>
    public void StartGame(SandboxSceneView town)
    {
    }
}
