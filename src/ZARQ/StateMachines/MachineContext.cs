using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.StateMachines;

/// <summary>
/// Runs one state at a time. An owner updates the machine, and so decides whether it runs during a pause. A machine without
/// an owner updates itself.
/// </summary>
public class MachineContext : BaseContext, IDisposable
{
    [Authored]
    protected MachineState m_InitialState;

    /// <summary>Moves itself in every frame.</summary>
    [Authored]
    protected bool m_UseEngineUpdate;

    protected bool m_IsInitialized;

    protected bool m_CurrentStateNull = true;

    private bool m_IsCancelling;

    [AliveOrNull]
    public MachineState CurrentMachineState => IfAlive(m_CurrentState) as MachineState;

    public virtual void Initialize(Dictionary<string, object> initializationParameters)
    {
        if (m_IsInitialized)
        {
            return;
        }
        m_States.RemoveAll(static state => !Alive(state) || state is not MachineState);
        foreach (var state in m_States)
        {
            ((MachineState)state).Initialize(this);
        }
        m_IsInitialized = true;
    }

    public virtual void StartContext() => SetState(m_InitialState);

    /// <summary>A state that is current already is not begun again.</summary>
    public virtual void SetState(string stateID)
    {
        if (GetState(stateID) is not MachineState state)
        {
            throw new ArgumentException(string.Format(CultureInfo.InvariantCulture, "Unable to find state: \"{0}\"", stateID));
        }
        if (m_CurrentStateNull || !Alive(m_CurrentState) || m_CurrentState.StateId != state.StateId)
        {
            SetState(state);
        }
    }

    public virtual void SetState(MachineState state)
    {
        // Where a state would go on to while it is broken off counts no more.
        if (!m_IsInitialized || m_IsCancelling || (Alive(m_CurrentState) && ReferenceEquals(m_CurrentState, state)))
        {
            return;
        }
        if (CurrentMachineState is { } previous)
        {
            m_PreviousStateId = previous.StateId;
            if (previous.IsRunning)
            {
                Cancel(previous);
            }
        }
        DropCurrentState();
        if (Alive(state))
        {
            m_CurrentState = state;
            m_CurrentStateNull = false;
            state.OnBegin();
        }
    }

    public virtual void UpdateContext(float deltaTime)
    {
        TakeOverByHand("update");
        UpdateCurrentState(deltaTime);
    }

    public virtual void LateUpdateContext(float deltaTime)
    {
        TakeOverByHand("late update");
        LateUpdateCurrentState(deltaTime);
    }

    public virtual void Dispose()
    {
        if (!m_IsInitialized)
        {
            return;
        }
        DropCurrentState();
        // States that were destroyed with the machine are disposed too, as they may still be subscribed to events.
        foreach (var state in m_States)
        {
            state.Dispose();
        }
        m_IsInitialized = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Dispose();
    }

    protected override void DoUpdate()
    {
        if (m_UseEngineUpdate)
        {
            UpdateCurrentState(Clock.Delta);
        }
    }

    protected override void DoLateUpdate()
    {
        if (m_UseEngineUpdate)
        {
            LateUpdateCurrentState(Clock.Delta);
        }
    }

    private void Cancel(MachineState state)
    {
        m_IsCancelling = true;
        try
        {
            state.OnCancel();
        }
        finally
        {
            m_IsCancelling = false;
        }
    }

    private void UpdateCurrentState(float deltaTime)
    {
        if (m_IsInitialized && !m_CurrentStateNull && CurrentMachineState is { } state)
        {
            state.UpdateCountdowns(deltaTime);
            // One of them may have ended the state.
            if (ReferenceEquals(m_CurrentState, state))
            {
                state.UpdateMachineState(deltaTime);
            }
        }
    }

    private void LateUpdateCurrentState(float deltaTime)
    {
        if (m_IsInitialized && CurrentMachineState is { } state)
        {
            state.LateUpdateMachineState(deltaTime);
        }
    }

    private void DropCurrentState() => (m_CurrentState, m_CurrentStateNull) = (null, true);

    // Moved twice in a frame, everything would run at double speed.
    private void TakeOverByHand(string update)
    {
        if (m_UseEngineUpdate)
        {
            Devorni.LogError($"[Machine Context] Machine Context {SceneObject.Name}'s manual {update} is called, but it has ({nameof(m_UseEngineUpdate)}) checked, this should not happen.", this);
            m_UseEngineUpdate = false;
        }
    }
}
