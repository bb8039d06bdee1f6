using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.QELT;

/// <summary>The base of all states of the street while cows are searched.</summary>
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
