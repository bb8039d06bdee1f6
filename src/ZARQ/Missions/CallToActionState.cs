using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Missions;

/// <summary>One part of a call; by itself it only waits.</summary>
public class CallToActionState : MachineState
{
    /// <summary>The name of an <see cref="eCallToActionState"/>.</summary>
    [Authored]
    protected string m_CallToActionStateID = "";

    [AliveOrNull]
    public CallToActionContext CurrentCallToActionContext => IfAlive(m_MachineContext) as CallToActionContext;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_CallToActionStateID;
    }
}
