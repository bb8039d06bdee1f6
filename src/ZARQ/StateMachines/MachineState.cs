using Engine.Content;
using Engine.Objects;

namespace ZARQ.StateMachines;

/// <summary>A state that knows the next one.</summary>
public abstract class MachineState : ZARQState
{
    /// <summary>Only editor tools use this.</summary>
    [Authored]
    protected bool m_ShowStateIdInEditor = true;

    [Authored("name"), PartName]
    protected string m_MachineStateID;

    /// <summary>Null to stop the machine after this state.</summary>
    [Authored("then")]
    protected MachineState m_NextState;

    protected MachineContext m_MachineContext;

    protected override void OnCreated()
    {
        base.OnCreated();
        StateId = m_MachineStateID;
    }

    public virtual void Initialize(MachineContext machineContext) => m_MachineContext = machineContext;

    public virtual void UpdateMachineState(float deltaTime)
    {
    }

    public virtual void LateUpdateMachineState(float deltaTime)
    {
    }

    [AliveOrNull]
    public virtual MachineState GetNextState() => m_NextState;

    public virtual void SetNextState() => SetNextState(GetNextState());

    public virtual void SetNextState(MachineState nextState)
    {
        if (Alive(m_MachineContext))
        {
            m_MachineContext.SetState(nextState);
        }
    }

    /// <summary>The state itself says that it is done.</summary>
    public override void OnEnd()
    {
        base.OnEnd();
        SetNextState();
    }
}
