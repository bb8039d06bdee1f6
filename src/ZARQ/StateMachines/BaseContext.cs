using System.Collections.Generic;
using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.Patterns.States;

namespace ZARQ.StateMachines;

/// <summary>The base of state machines: holds the states of a pup, a minigame or another object with one state at a time.</summary>
public abstract class BaseContext : SubjectObserver
{
    private static int m_NextContextID;

    [Authored]
    protected List<ZARQState> m_States = [];

    protected int m_ContextID;

    protected State m_CurrentState;

    protected string m_PreviousStateId;

    public List<ZARQState> States => m_States;

    public State CurrentState => m_CurrentState;

    public string PreviousStateId => m_PreviousStateId;

    protected override void OnCreated() => m_ContextID = m_NextContextID++;

    protected override void OnFrame() => DoUpdate();

    protected override void OnLateFrame() => DoLateUpdate();

    /// <summary>If several states have the same id, the first one is returned.</summary>
    [AliveOrNull]
    public virtual ZARQState GetState(string stateId)
    {
        // A plain loop, as some callers ask in each frame.
        foreach (var state in m_States ?? [])
        {
            if (Alive(state) && state.StateId == stateId)
            {
                return state;
            }
        }
        return null;
    }

    protected abstract void DoUpdate();

    protected abstract void DoLateUpdate();
}
