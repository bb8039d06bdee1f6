using Roded.Pausing;
using ZARQ.Utilities;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The player washes a whale.</summary>
public sealed class GRIQWashGameplayState : GRIQGameplayInnerState
{
    private readonly ManualUpdateTimer m_AutoCompleteTimer = new(0) { IsHandlingPauseManager = true };
    private float m_Takes;

    public GRIQWashGameplayState() => Run(m_AutoCompleteTimer, AutoComplete);

    public override void OnBegin()
    {
        base.OnBegin();
        m_AutoCompleteTimer.Start(Game.PatienceForWhale);
        m_Takes = 0;
        Game.GRIQRaycastController.SetEnable(true);
        Game.GRIQObstaclesController.Enable();
        if (Game.WhaleSpawnController.CurrentWhale is { } whale)
        {
            whale.OnWhaleWashDone += OnWhaleWashDone;
            // A last splash on its way must not count her twice.
            AtEnd(() => whale.OnWhaleWashDone -= OnWhaleWashDone);
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (Game.GRIQRaycastController.IsWashing)
        {
            // However slow that is, she is patient again.
            m_AutoCompleteTimer.Start();
        }
        m_Takes += PauseManager.Instance.IsPaused ? 0 : deltaTime;
        if (m_Takes > Game.GRIQTambloDifficultyData.m_TimeBeforeAutoComplete)
        {
            // But not for ever.
            AutoComplete();
        }
    }

    private void OnWhaleWashDone()
    {
        Leave();
        OnEnd();
    }

    private void AutoComplete()
    {
        Leave();
        CurrentMinigameContext.SetState(eGRIQGameplayInnerStateID.WHALE_AUTO_COMPLETE);
    }

    private void Leave()
    {
        Game.OnWhaleWashGameplayDone();
        Game.GRIQRaycastController.SetEnable(false);
        Game.GRIQObstaclesController.Disable(pause: true, despawnAll: false);
        Game.GRIQTambloController.StopShooting();
    }
}
