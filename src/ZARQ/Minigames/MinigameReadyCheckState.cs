using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Flow;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Minigames;

/// <summary>The minigame's card lies over its scene until the player begins.</summary>
public class MinigameReadyCheckState : MinigameState
{
    public override void OnBegin()
    {
        base.OnBegin();
        SwitchNavigationOff();
        var mission = CurrentMinigameContext?.CurrentView is MinigameView { HeroMissionData: { } played } && Alive(played) ? played.MissionData : null;
        FlowManager.Existing?.TriggerAction(
            FlowConstants.FlowActions.GO_TO_READY_CHECK_TUTORIAL,
            new Dictionary<string, object> { [Keys.HERO_MISSION_NAME] = mission?.m_MissionName },
            null,
            LoadMode.Additive);
    }

    public override void OnViewNotification(Dictionary<string, object> parameters)
    {
        base.OnViewNotification(parameters);
        if (parameters.ContainsKey(MinigameReadyCheckView.FlowParameters.READY_CHECK_PARAMETER))
        {
            OnEnd();
        }
    }
}
