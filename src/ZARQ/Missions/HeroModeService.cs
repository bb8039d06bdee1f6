using Engine.Objects;
using Roded.Flow;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.Missions;

/// <summary>
/// The missions of the squad: each leads out of the town into a minigame, and who comes home from it gets a treat that
/// is as large as itself.
/// </summary>
public class HeroModeService : SerializedService
{
    /// <summary>Somebody has done well and has not been thanked yet.</summary>
    public const string MISSION_PAYOFF_PENDING = "MissionPayoffPending";

    /// <summary>The first mission of all is done.</summary>
    public const string FTUX_MISSION_COMPLETED = "FtuxMissionCompleted";

    private SandboxSceneView _town;
    private bool _isEating;

    public static bool IsMissionPayoffPending => SaveManager.Existing?.Load(MISSION_PAYOFF_PENDING, false) == true;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.HeroMission;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.HeroMission;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.HeroMission;

    /// <summary>Leaves the town for a minigame. Whose mission it is comes home from it.</summary>
    /// <param name="entryPoint">From where it was started, for telemetry.</param>
    public static void StartMission(HeroMissionData mission, string entryPoint)
    {
        if (Locator.Get<LoadingScreenService>() is not { IsFlowActionPending: false } screens)
        {
            return;
        }
        HeroMissionStartedGameEvent.SendEvent(entryPoint, mission);
        Locator.Get<CharacterService>()?.HandOver(mission.MissionData.m_Name);
        BoneSwipeLoadingScreen.CurrentCharacter = mission.MissionData.m_Name;
        screens.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, mission.MissionData.m_FlowAction, new MinigameParameters(null) { HeroMissionData = mission }.Table);
    }

    /// <summary>From here on somebody may be thanked.</summary>
    public void StartGame(SandboxSceneView town) => _town = IsMissionPayoffPending ? town : null;

    public override void UpdateService(float deltaTime)
    {
        base.UpdateService(deltaTime);
        if (!Alive(_town) || !_town.IsInIdleSandboxMode(_town.GetDefaultIdleCheckData() with { LoadingScreen = true }))
        {
            return;
        }
        if (_isEating)
        {
            // The triumph has been heard until now.
            (_town, _isEating) = (null, false);
            ZARQAudioManager.Instance?.PlayBackgroundMusicByCurrentLocation();
        }
        else if (FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.GO_TO_TREAT_REWARD) == true)
        {
            _isEating = true;
            SaveManager.Existing?.Save(MISSION_PAYOFF_PENDING, false);
            HeroMissionPayoffGameEvent.SendEvent();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        (_town, _isEating) = (null, false);
    }
}
