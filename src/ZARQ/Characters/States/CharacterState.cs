using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.StateMachines;

namespace ZARQ.Characters;

/// <summary>One thing that a pup can be doing.</summary>
public abstract class CharacterState : MachineState
{
    /// <summary>The name of an <see cref="eCharacterStateID"/>.</summary>
    [Authored]
    protected string m_CharacterStateID;

    /// <summary>The states that may follow.</summary>
    [Authored]
    protected List<string> m_StateTransitions = [];

    [AliveOrNull]
    public CharacterContext CurrentCharacterContext => IfAlive(m_MachineContext) as CharacterContext;

    [AliveOrNull]
    public Character CurrentCharacter => CurrentCharacterContext is { } context ? context.Character : null;

    public List<string> StateTransitions => m_StateTransitions;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_CharacterStateID;
    }

    public virtual void OnTouchBegan(TouchEvent touch)
    {
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }

    public virtual void OnTouchTapped(TouchEvent touch)
    {
    }

    /// <summary>The player wants the pup somewhere; false when it can't go.</summary>
    public virtual bool TryManualMove(Vector3 destination, bool isNewTouch, bool isTap) => false;

    public virtual void OnMovingBegan()
    {
    }

    public virtual void OnMovingStopped()
    {
    }

    /// <summary>It was asked to begin while it is running already.</summary>
    public virtual void OnReBegin()
    {
    }

    /// <summary>Breaks this state off for another one.</summary>
    public virtual void GoToState(string stateID)
    {
    }

    public void OverrideNextState(CharacterState nextState) => m_NextState = nextState;

    public void ClearCachedBehaviours()
    {
    }

    public void ClearActionQueue()
    {
    }
}
