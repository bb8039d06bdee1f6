using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup does something with a thing of the town. What it still lacks for that, it does first.</summary>
public abstract class CharacterActivityState : CharacterState
{
    /// <summary>What it was sent to.</summary>
    [AliveOrNull]
    protected WorldObject TargetWorldObject => CurrentCharacter?.CharacterBehaviourHandler?.CurrentWorldObject;

    [AliveOrNull]
    protected WorldObjectBehavior TargetBehaviour => CurrentCharacter?.CharacterBehaviourHandler?.CurrentBehaviour;

    /// <summary>The pup sits in a vehicle that drives without it when it gets out.</summary>
    protected bool IsPupOutOfVehicle => CurrentCharacterContext.PupOnGround && !CurrentCharacter.IsOnFoot;

    /// <summary>Does the other thing first and then begins anew.</summary>
    protected void BeginAgainAfter(eCharacterStateID firstStateId)
    {
        var context = CurrentCharacterContext;
        context.ClearActionQueue();
        context.AddStateToActionQueue(firstStateId);
        context.AddStateToActionQueue(StateId);
        context.GoToNextStateInQueue();
    }

    /// <summary>It can't do this with its mouth full.</summary>
    protected void FreeHands()
    {
        if (GetController<BasePickupController>() is { AreSlotsFull: true } pickup)
        {
            pickup.DropFor(TargetWorldObject);
        }
    }
}
