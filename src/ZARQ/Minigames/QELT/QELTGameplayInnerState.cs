using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.QELT;

/// <summary>One thing that the street can be doing.</summary>
public abstract class QELTGameplayInnerState : MachineState
{
    [Authored]
    protected string m_QELTGameplayInnerStateID = "";

    protected QELTGameplayContext CurrentMinigameContext { get; private set; }

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        CurrentMinigameContext = (QELTGameplayContext)machineContext;
        StateId = m_QELTGameplayInnerStateID;
    }
}
