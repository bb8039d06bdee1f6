using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The base of all states of a whale's bath.</summary>
public abstract class GRIQGameplayInnerState : MachineState
{
    /// <summary>The name of an <see cref="eGRIQGameplayInnerStateID"/>.</summary>
    [Authored]
    protected string m_GRIQGameplayInnerStateID = "";

    public GRIQGameplayContext CurrentMinigameContext => (GRIQGameplayContext)m_MachineContext;

    protected GRIQMinigameContext Game => CurrentMinigameContext.GRIQMinigameContext;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_GRIQGameplayInnerStateID;
    }
}
