using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.StateMachines;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Runs the states of a pup, and the queue of states that follow.</summary>
public class CharacterContext : MachineContext
{
    private readonly List<eCharacterStateID> m_MultiStateActionQueue = [];
    private readonly Dictionary<eCharacterStateID, Action<Character>> m_MultiStateActionQueueCallbackDictionary = [];

    private Character m_Character;
    private NavigationController m_NavigationController;

    [AliveOrNull]
    public Character Character => IfAlive(m_Character);

    [AliveOrNull]
    public CharacterState CurrentCharacterState => IfAlive(m_CurrentState) as CharacterState;

    /// <summary>Null while it is in no state.</summary>
    public eCharacterStateID CurrentStateID => CurrentCharacterState?.ID;

    /// <summary>The pup stands outside its vehicle.</summary>
    public bool PupOnGround { get; set; }

    /// <summary>More is to come, or the last step of several still runs.</summary>
    public bool HasActionsInQueue
        => m_MultiStateActionQueue.Count > 0 || (PreviousStateFromQueue != eCharacterStateID.IDLE && PreviousStateFromQueue != eCharacterStateID.MOVING);

    public bool IsMultiStateActionQueueEmpty => m_MultiStateActionQueue.Count == 0;

    /// <summary>The step that was taken last; <see cref="eCharacterStateID.IDLE"/> means none.</summary>
    public eCharacterStateID PreviousStateFromQueue { get; private set; } = eCharacterStateID.IDLE;

    /// <summary>True only for a state that begins because its turn has come.</summary>
    public bool TriggeredStateChangeFromQueue { get; private set; }

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        if (m_IsInitialized)
        {
            return;
        }
        m_Character = GetComponentInParent<Character>(includeInactive: true);
        if (Alive(m_Character))
        {
            foreach (var state in m_Character.GetComponentsInChildren<CharacterState>())
            {
                if (!m_States.Contains(state))
                {
                    // A pup's own way of doing something takes the place of the usual one.
                    m_States.RemoveAll(usual => usual is CharacterState { Name.Length: > 0 } known && known.Name == state.Name);
                    m_States.Add(state);
                }
            }
        }
        base.Initialize(initializationParameters);
        m_NavigationController = Character?.GetCharacterController<NavigationController>();
        if (Alive(m_NavigationController))
        {
            m_NavigationController.OnMovingStarted += OnMovingBegan;
            m_NavigationController.OnMovementDone += OnMovingStopped;
        }
        PupOnGround = Character is { IsOnFoot: true };
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_NavigationController))
        {
            m_NavigationController.OnMovingStarted -= OnMovingBegan;
            m_NavigationController.OnMovementDone -= OnMovingStopped;
            m_NavigationController = null;
        }
        m_MultiStateActionQueueCallbackDictionary.Clear();
    }

    public override void SetState(string stateID)
    {
        if (CurrentCharacterState is { } current && current.StateId == stateID && GetState(stateID) is not null)
        {
            current.OnReBegin();
        }
        else
        {
            base.SetState(stateID);
        }
    }

    public override void SetState(MachineState state)
    {
        if (CurrentCharacterState is { } current && ReferenceEquals(current, state))
        {
            current.OnReBegin();
        }
        else
        {
            base.SetState(state);
        }
    }

    /// <summary>Whether the state may follow the current one. <see cref="SetState(string)"/> doesn't ask.</summary>
    public bool CanTransitionToState(string nextStateId)
        => GetState(nextStateId) is not null && (CurrentCharacterState is not { } current || current.StateTransitions.Contains(nextStateId));

    /// <param name="onStateStartedCallback">Called once, after the state has begun. Of two for the same state the later counts.</param>
    /// <param name="insertIndex">-1 is the end.</param>
    public void AddStateToActionQueue(eCharacterStateID characterStateID, Action<Character> onStateStartedCallback = null, int insertIndex = -1)
    {
        m_MultiStateActionQueue.Insert(insertIndex == -1 ? m_MultiStateActionQueue.Count : Math.Clamp(insertIndex, 0, m_MultiStateActionQueue.Count), characterStateID);
        if (onStateStartedCallback is not null)
        {
            m_MultiStateActionQueueCallbackDictionary[characterStateID] = onStateStartedCallback;
        }
    }

    public void GoToNextStateInQueue()
    {
        // A form without a vehicle has no state for getting into one; such states are left out.
        m_MultiStateActionQueue.RemoveAll(state => GetState(state) is null);
        if (m_MultiStateActionQueue.Count == 0)
        {
            PreviousStateFromQueue = eCharacterStateID.IDLE;
            return;
        }
        var next = m_MultiStateActionQueue[0];
        m_MultiStateActionQueue.RemoveAt(0);
        PreviousStateFromQueue = next;
        TriggeredStateChangeFromQueue = true;
        try
        {
            SetState(next);
        }
        finally
        {
            TriggeredStateChangeFromQueue = false;
        }
        if (m_MultiStateActionQueueCallbackDictionary.Remove(next, out var started))
        {
            started(Character);
        }
    }

    public void ClearActionQueue()
    {
        m_MultiStateActionQueue.Clear();
        m_MultiStateActionQueueCallbackDictionary.Clear();
        PreviousStateFromQueue = eCharacterStateID.IDLE;
    }

    /// <summary>Takes over the queue of the pup's other form, with the state that was running first.</summary>
    public void CopyActionQueue(CharacterContext otherCharacter)
    {
        if (otherCharacter.PreviousStateFromQueue != eCharacterStateID.IDLE)
        {
            m_MultiStateActionQueue.Add(otherCharacter.PreviousStateFromQueue);
        }
        m_MultiStateActionQueue.AddRange(otherCharacter.m_MultiStateActionQueue);
    }

    public bool HasStateIdInQueue(eCharacterStateID stateId) => m_MultiStateActionQueue.Contains(stateId);

    public void OnTouchBegan(TouchEvent touch) => TouchedState?.OnTouchBegan(touch);

    public void OnTouchMoved(TouchEvent touch) => TouchedState?.OnTouchMoved(touch);

    public void OnTouchEnded(TouchEvent touch) => TouchedState?.OnTouchEnded(touch);

    public void OnTouchTapped(TouchEvent touch) => TouchedState?.OnTouchTapped(touch);

    public bool TryManualMoveTo(Vector3 destination, bool isNewTouch, bool isTap)
        => CurrentCharacterState?.TryManualMove(destination, isNewTouch, isTap) ?? false;

    /// <summary>A pad on the road shoots the pup forward.</summary>
    public void TriggerBoost(BoostPadBehaviour boostPadBehaviour)
    {
        if (!CanTransitionToState(eCharacterStateID.BOOST) || GetState(eCharacterStateID.BOOST) is not CharacterBoostState boost)
        {
            return;
        }
        if (CurrentCharacterState != boost)
        {
            boost.CurrentBoostPad = boostPadBehaviour;
            SetState(boost);
        }
        else if (boost.CurrentBoostPad != boostPadBehaviour)
        {
            boost.CurrentBoostPad = boostPadBehaviour;
            boost.TriggerBoost();
        }
    }

    [AliveOrNull]
    private CharacterState TouchedState => m_IsInitialized ? CurrentCharacterState : null;

    private void OnMovingBegan() => CurrentCharacterState?.OnMovingBegan();

    private void OnMovingStopped() => CurrentCharacterState?.OnMovingStopped();
}
