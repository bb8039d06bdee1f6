using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Whales are washed, one after the other.</summary>
public sealed class GRIQGameplayState : MinigameGameplayState
{
    [Authored, Needed]
    private GRIQGameplayContext m_GRIQGameplayContext;

    public GRIQGameplayContext GRIQGameplayContext => m_GRIQGameplayContext;

    public override void OnBegin()
    {
        base.OnBegin();
        m_GRIQGameplayContext.GRIQMinigameContext = CurrentMinigameContext as GRIQMinigameContext;
        m_GRIQGameplayContext.Initialize(null);
        m_GRIQGameplayContext.StartContext();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_GRIQGameplayContext.UpdateContext(deltaTime);
    }

    public override void LateUpdateMachineState(float deltaTime)
    {
        base.LateUpdateMachineState(deltaTime);
        m_GRIQGameplayContext.LateUpdateContext(deltaTime);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_GRIQGameplayContext)?.Dispose();
    }
}
