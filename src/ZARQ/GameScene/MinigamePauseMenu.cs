/*
 * Leaves a running minigame from its pause menu, to the town or into a new start of the same
 * mission. Both ways silence the audio, resume the scene and report the mission as ended, and only
 * then hand a flow action to the loading screen. SetupButtons and Dispose attach and detach the
 * restart handler as a pair.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Audio;
using ZARQ.Flow;
using ZARQ.Minigames;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.GameScene;

/// <summary>In a minigame, home and back lead to the town.</summary>
public class MinigamePauseMenu : PauseMenu
{
    private const string BackToWorld = "back_to_world";
    private const string Restart = "restart";
    private const string RestartPastMission = "restart_past_mission";

    [Authored]
    protected Button m_RestartButton;

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_RestartButton))
        {
            m_RestartButton.Clicked -= OnRestartButtonFired;
        }
    }

    public override void TriggerBackButton() => TriggerHomeButtonAction();

    protected override void SetupButtons()
    {
        base.SetupButtons();
        if (Alive(m_RestartButton))
        {
            m_RestartButton.Clicked += OnRestartButtonFired;
        }
    }

    protected override void TriggerHomeButtonAction()
    {
        AudioManager.Existing?.StopAllAudio();
        ResumeScene();
        EndMission(BackToWorld);
        Cover(FlowConstants.FlowActions.GO_TO_GAME_SCENE, null);
    }

    private static void EndMission(string why)
    {
        // Sent for a restart too, so each attempt is closed before the next one is reported as
        // started.
        HeroMissionCompletedGameEvent.SendEvent(false, why);
        HeroMissionPayoffGameEvent.SendEvent();
    }

    private static void Cover(string action, Dictionary<string, object> parameters)
        => Locator.Get<LoadingScreenService>()?.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, action, parameters);

    private void OnRestartButtonFired()
    {
        ResumeScene();
        AudioManager.Existing?.StopAllAudio();
        EndMission(Restart);
        // This menu is still on its way out, over the game.
        var mission = IfAlive(Scenes.FindComponents<MinigameView>().LastOrDefault())?.HeroMissionData;
        // Without a living mission no start is reported, but the reload below still goes ahead.
        if (Alive(mission))
        {
            HeroMissionStartedGameEvent.SendEvent(RestartPastMission, mission);
        }
        // The mission travels in the parameters of the reload, so the scene is given the same one
        // again.
        Cover(FlowConstants.FlowActions.RELOAD, new MinigameParameters(null) { HeroMissionData = mission }.Table);
    }
}
