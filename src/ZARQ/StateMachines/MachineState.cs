using System;
using Engine.Content;
using Engine.Objects;
using Roded.Patterns;
using ZARQ.Utilities;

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

    private Loans m_Begun;
    private Countdowns m_Countdowns;

    internal bool HasCountdowns => m_Countdowns is not null;

    private Loans Begun => m_Begun ??= new Loans(this);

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
        EndAll();
        SetNextState();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        EndAll();
    }

    public override void Dispose()
    {
        base.Dispose();
        EndAll();
    }

    internal void UpdateCountdowns(float deltaTime) => m_Countdowns?.Update(deltaTime);

    /// <summary>Undoes something that was begun, as soon as the state ends in whatever way, and before the next one begins.</summary>
    protected void AtEnd(Action undo) => Begun.AtEnd(undo);

    /// <summary>Hears of it until the state ends.</summary>
    protected void Hear<T>(Action<T> answer) where T : BaseGameEvent => GameEventDispatcher.AddEventHandler(answer, Begun);

    /// <summary>For the constructor: whenever the countdown is started, it goes on by itself, and stops with the state.</summary>
    protected void Run(ManualUpdateTimer timer, Action done = null) => (m_Countdowns ??= new Countdowns()).Add(timer, done);

    /// <summary>Borrows something that others may want as well, until the state ends.</summary>
    protected void Hold(Holds what) => Hold(what, true);

    /// <inheritdoc cref="Hold(Holds)"/>
    /// <param name="lasts">It comes back sooner, as soon as this no longer holds.</param>
    protected void Hold<T>(Holds<T> what, T value, Func<bool> lasts = null) => Begun.Take(what, value, lasts);

    /// <summary>Gives a hold back before the state ends.</summary>
    protected void GiveBack(IHolds what) => what?.GiveBack(this);

    /// <summary>Ends everything that the state has begun, for one that wants to do so before anything else.</summary>
    protected void EndAll()
    {
        m_Begun?.UndoAll();
        m_Countdowns?.Stop();
        m_Begun?.GiveBackAll();
    }
}
