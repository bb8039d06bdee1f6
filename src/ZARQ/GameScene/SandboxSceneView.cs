using System.Collections.Generic;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>The town: brings it up in order, and answers whatever opens and closes above it.</summary>
public class SandboxSceneView : GameSceneView
{
    public const string ShowDebugSaveKey = "ShowDebug";
    public const string IsAppLaunchKey = "IsAppLaunch";
    public const string SeasonalTutorial = "SEASONAL_TUTORIAL";

    /// <summary>What else must be still for the town to count as idle.</summary>
    public struct CheckIdleData
    {
        public bool UIDefaults;

        /// <summary>When false, a pup that is getting in or out doesn't matter.</summary>
        public bool CharacterChangingForm;
        public bool LoadingScreen;

        /// <summary>A treat on its way to the meter counts too.</summary>
        public bool TreatToMeter;
    }

    /// <summary>The game has just been started, and the map comes before the town.</summary>
    public static bool IsAppLaunch => false;

    public static bool DisplayDebugButtons { get; set; }

    public bool TriggerRTAOnPayoffComplete { get; set; }

    public SandboxBackButtonService SandboxBackButtonService => null;

    public CheckIdleData GetDefaultIdleCheckData() => default;

    /// <summary>Nothing goes on that a mission or a hint would disturb.</summary>
    public bool IsInIdleSandboxMode(CheckIdleData data) => false;

    public bool LaunchWorldMap(Location location, bool showLoadingScreen, bool ignoreCharacter) => false;

    public Dictionary<string, object> GetWorldMapParameters() => [];

    public void OnContentReleaseShown()
    {
    }

    public SandboxTeleportData GetCommonTeleportData() => null;

    public void TeleportFromWorldMap()
    {
    }
}
