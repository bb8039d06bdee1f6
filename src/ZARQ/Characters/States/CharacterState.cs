using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.StateMachines;
using ZARQ.UI;

namespace ZARQ.Characters;

/// <summary>The base of all states of a pup.</summary>
public abstract class CharacterState : MachineState
{
    /// <summary>The name of an <see cref="eCharacterStateID"/>.</summary>
    [Authored]
    private string m_CharacterStateID = "";

    /// <summary>The states that may follow.</summary>
    [Authored]
    private List<string> m_StateTransitions = [];

    [AliveOrNull]
    public CharacterContext CurrentCharacterContext => IfAlive(m_MachineContext) as CharacterContext;

    [AliveOrNull]
    public Character CurrentCharacter => CurrentCharacterContext?.Character;

    public eCharacterStateID ID { get; private set; }

    /// <summary>Known before it is set up.</summary>
    internal string Name => m_CharacterStateID;

    public List<string> StateTransitions => m_StateTransitions;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_CharacterStateID;
        ID = m_CharacterStateID;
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

    /// <summary>Called when the state is requested while it is running.</summary>
    public virtual void OnReBegin()
    {
    }

    /// <summary>Breaks this state off for another one.</summary>
    public virtual void GoToState(string stateID)
    {
        if (CurrentCharacterContext is { } context)
        {
            context.SetState(context.GetState(stateID) as MachineState);
        }
    }

    public void OverrideNextState(CharacterState nextState) => m_NextState = nextState;

    public void ClearCachedBehaviours() => CurrentCharacter?.CharacterBehaviourHandler?.ClearCurrentBehaviours();

    public void ClearActionQueue() => CurrentCharacterContext?.ClearActionQueue();

    /// <summary>A controller of the pup's current form, or null.</summary>
    [AliveOrNull]
    protected T GetController<T>() where T : BaseCharacterController => CurrentCharacter?.GetCharacterController<T>();

    /// <summary>Changes to the next state in the queue, or ends if the queue is empty. Other code may have emptied the queue meanwhile.</summary>
    protected void GoOn()
    {
        if (CurrentCharacterContext is { IsMultiStateActionQueueEmpty: false } context)
        {
            context.GoToNextStateInQueue();
        }
        else if (IsRunning)
        {
            OnEnd();
        }
    }

    /// <summary>Drops the thing that the pup carries, if activities allow it.</summary>
    protected void DropCarriedItem()
    {
        if (CurrentCharacter is { CharacterProperties.CanDropItemOnTouch: true })
        {
            GetController<BasePickupController>()?.TryDropItem();
        }
    }

    /// <summary>Hides the buttons that lead to the other pups and to the map until the state ends: they would answer nobody whose pup is busy.</summary>
    protected void HideWaysOut() => Hold(Locator.Get<UIService>()?.KeptAway, [eUIHandlerType.CHARACTER_TRAY, eUIHandlerType.WORLD_MAP]);

    /// <summary>Until the state ends the pup's model doesn't lean with the ground.</summary>
    protected void StopLeaning()
    {
        GetController<LocalTransformController>()?.IsEnabled = false;
        AtEnd(() => GetController<LocalTransformController>()?.IsEnabled = true);
    }
}
