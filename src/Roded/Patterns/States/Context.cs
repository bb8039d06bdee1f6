using System.Collections.Generic;
using Roded.Patterns.Observer;

namespace Roded.Patterns.States;

/// <summary>Runs one of its states at a time and goes on to the one that a finished state names.</summary>
public class Context : SubjectObserver
{
    /// <summary>Of two with the same id the earlier one counts.</summary>
    public List<State> States = [];

    /// <summary>For the editor only.</summary>
    public bool ShowStateInEditor;

    private State _currentState;

    private static int NextContextID;

    public int ContextID { get; private set; }

    public State CurrentState
    {
        get => _currentState;
        set => _currentState = value;
    }

    public string PreviousStateId { get; set; }

    /// <summary>Holds every context still; the game's pause sets it.</summary>
    public static bool IsPaused { get; set; }

    protected override void OnCreated()
    {
        AssignContextToAllStates();
        ContextID = NextContextID++;
    }

    protected override void OnLateFrame()
    {
        if (!IsPaused && Alive(_currentState))
        {
            _currentState.LateUpdateState();
        }
    }

    protected override void OnFrame()
    {
        if (IsPaused || !Alive(_currentState))
        {
            return;
        }
        if (_currentState.IsDone)
        {
            SetCurrentState(_currentState.GetNextStateId());
        }
        if (Alive(_currentState))
        {
            _currentState.UpdateState();
        }
    }

    /// <summary>Drops entries that lead nowhere.</summary>
    public virtual void AssignContextToAllStates()
    {
        States.RemoveAll(static state => !Alive(state));
        foreach (var state in States)
        {
            state.AssignContext(this);
        }
    }

    [Engine.Objects.AliveOrNull]
    public virtual State GetState(string stateId) => States.Find(state => Alive(state) && state.StateId == stateId);

    /// <summary>Ends the current state and begins another, or the same again. If there is no such state, the context has none.</summary>
    public virtual void SetCurrentState(string stateId)
    {
        if (Alive(_currentState))
        {
            _currentState.OnEnd();
            PreviousStateId = _currentState.StateId;
        }
        _currentState = GetState(stateId);
        if (Alive(_currentState))
        {
            _currentState.OnBegin();
        }
    }
}
