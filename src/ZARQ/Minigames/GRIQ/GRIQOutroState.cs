using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Audio;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.GRIQ;

/// <summary>All whales are clean, and a photo of them is taken.</summary>
public sealed class GRIQOutroState : MinigameOutroState
{
    /// <summary>The family.</summary>
    [Authored]
    private List<GRIQWhale> m_OutroWhales = [];

    [Authored]
    private SceneObject m_BoatSideParticles;

    [Authored]
    private ParticleEmitter m_OutroSplashParticles;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_OutroWhales.ForEach(static whale => whale.SceneObject.SetActive(false));
    }

    public override void OnBegin()
    {
        if (CurrentMinigameContext is GRIQMinigameContext game)
        {
            game.GRIQObstaclesController.Disable(pause: false, despawnAll: true);
            game.WhaleSpawnController.Disable();
            game.GRIQRaycastController.SetEnable(false);
            game.GRIQTambloController.StopShooting();
            game.GRIQTambloController.CloseBackpack();
        }
        IfAlive(m_BoatSideParticles)?.SetActive(false);
        foreach (var whale in m_OutroWhales)
        {
            whale.SceneObject.SetActive(true);
            whale.Initialize();
            whale.HideSpots();
            whale.PlayOutroAnim();
        }
        base.OnBegin();
    }

    /// <summary>The film itself says when it is over.</summary>
    public override void OnOutroDone()
    {
    }

    // Called by the film.
    public void Play_ZARQ_GRIQ_POWhaleJump_SFX() => AudioManager.Existing?.PlaySFX("ZARQ_GRIQ_POWhaleJump");

    public void PlayOutroWaterSplash() => IfAlive(m_OutroSplashParticles)?.Play();

    public void StartCloseScene() => OnEnd();
}
