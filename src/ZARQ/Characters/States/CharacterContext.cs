using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.StateMachines;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>What a pup is doing, and what it will do after that.</summary>
public class CharacterContext : MachineContext
{
    [Authored]
    protected Character m_Character;

    [AliveOrNull]
    public Character Character => m_Character;

    [AliveOrNull]
    public CharacterState CurrentCharacterState => IfAlive(m_CurrentState) as CharacterState;

    /// <summary>The pup stands outside its vehicle.</summary>
    public bool PupOnGround { get; set; }

    /// <summary>More is to come, or the last step of several still runs.</summary>
    public bool HasActionsInQueue => false;

    public bool IsMultiStateActionQueueEmpty => true;

    /// <summary>The step that was taken last; <see cref="eCharacterStateID.IDLE"/> means none.</summary>
    public eCharacterStateID PreviousStateFromQueue => eCharacterStateID.IDLE;

    /// <summary>True only for a state that begins because its turn has come.</summary>
    public bool TriggeredStateChangeFromQueue => false;

    /// <summary>Whether the state may follow the current one. <see cref="MachineContext.SetState(string)"/> doesn't ask.</summary>
    public bool CanTransitionToState(string nextStateId) => false;

    /// <param name="onStateStartedCallback">Called once, after the state has begun.</param>
    /// <param name="insertIndex">-1 is the end.</param>
    public void AddStateToActionQueue(eCharacterStateID characterStateID, Action<Character> onStateStartedCallback = null, int insertIndex = -1)
    {
    }

    public void GoToNextStateInQueue()
    {
    }

    public void ClearActionQueue()
    {
    }

    /// <summary>Takes over what another form of the pup was about to do, the step it was in first.</summary>
    public void CopyActionQueue(CharacterContext otherCharacter)
    {
    }

    public bool HasStateIdInQueue(eCharacterStateID stateId) => false;

    public void OnTouchBegan(TouchEvent touch)
    {
    }

    public void OnTouchMoved(TouchEvent touch)
    {
    }

    public void OnTouchEnded(TouchEvent touch)
    {
    }

    public void OnTouchTapped(TouchEvent touch)
    {
    }

    public bool TryManualMoveTo(Vector3 destination, bool isNewTouch, bool isTap) => false;

    /// <summary>A pad on the road shoots the pup forward.</summary>
    public void TriggerBoost(BoostPadBehaviour boostPadBehaviour)
    {
    }
}
