using System.Collections.Generic;
using Engine.Objects;
using Roded.Audio;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Muddy whales arrive for their picture.</summary>
public sealed class GRIQIntroState : MinigameIntroState
{
    [Authored]
    private List<GRIQWhale> m_Whales = [];

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        ShowWhales(false);
    }

    public override void OnBegin()
    {
        VOController.StopAllVoiceOvers();
        ShowWhales(true);
        foreach (var whale in m_Whales)
        {
            whale.Initialize();
            whale.SpawnSpots();
            whale.PlayIntroAnim();
        }
        base.OnBegin();
    }

    public override void OnEnd()
    {
        ShowWhales(false);
        base.OnEnd();
    }

    // Called by the film.
    public void PlayMissionGoal01VO()
    {
        VOController.PlayVoiceOver("GRIQ_TAMBLO_MISSION_GOAL_01");
        AudioManager.Existing?.PlaySFX("ZARQ_GRIQ_BoatIN");
    }

    public void PlayMissionGoal02VO() => VOController.PlayVoiceOver("GRIQ_TAMBLO_MISSION_GOAL_02");

    public void Play_ZARQ_GRIQ_WhalePassBy_SFX() => AudioManager.Existing?.PlaySFX("ZARQ_GRIQ_WhalePassBy");

    private void ShowWhales(bool isShown) => m_Whales.ForEach(whale => whale.SceneObject.SetActive(isShown));
}
