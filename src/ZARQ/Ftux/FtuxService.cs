using ZARQ.GameScene;
using ZARQ.Services;

namespace ZARQ.Ftux;

/// <summary>The lessons that a new player gets.</summary>
public enum eFtuxType
{
    NONE = 0,
    HARBOR_VALE = 1,
    SAUR_VALE = 2,
}

/// <summary>Teaches new players how to play. There are no lessons yet.</summary>
public class FtuxService : SerializedService
{
    public static bool IsFtuxInProgress => false;

    /// <summary>The film with which they begin has been seen.</summary>
    public static bool IsFtuxIntroDone => true;

    public static bool IsFTUXComplete => !IsFtuxInProgress;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Ftux;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Ftux;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Ftux;

    /// <summary>What has no lessons is done.</summary>
    public static bool IsFtuxDone(eFtuxType type) => true;

    public static eFtuxStep CurrentFTUXStep(eFtuxType type) => eFtuxStep.NONE;

    /// <summary>Begins the lesson that is due.</summary>
    public void StartGame(SandboxSceneView town)
    {
    }
}
