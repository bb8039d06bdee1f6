using Engine.Numbers;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.StateMachines;

namespace ZARQ.Characters;

/// <summary>The pup goes where the player wants it.</summary>
public class CharacterMovingState : CharacterState
{
    private TouchNavigationService m_TouchNavigationService;
    private CollisionController m_CollisionController;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_TouchNavigationService = Locator.Get<TouchNavigationService>();
        m_CollisionController = GetController<CollisionController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_TouchNavigationService, m_CollisionController) = (null, null);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        var context = CurrentCharacterContext;
        var character = CurrentCharacter;
        if (context.PupOnGround && !character.IsOnFoot)
        {
            context.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE);
            context.AddStateToActionQueue(eCharacterStateID.MOVING);
            context.GoToNextStateInQueue();
            return;
        }
        GetController<NavigationController>()?.MoveTo(character.ManualMoveDestination, !context.TriggeredStateChangeFromQueue, true);
        Locator.Get<HintService>()?.OnCharacterStartMoving(character);
        character.TryDeactivateShootingVisuals(true, null);
        GetController<CharacterSpeedController>()?.TriggerParticlesOnStartMove();
    }

    public override void UpdateMachineState(float deltaTime) => IfAlive(m_CollisionController)?.DoCollisionCast();

    public override bool TryManualMove(Vector3 destination, bool isNewTouch, bool isTap)
    {
        ClearActionQueue();
        if (GetController<NavigationController>() is { } navigation)
        {
            var aimedAt = navigation.MoveTo(CurrentCharacter.ManualMoveDestination, isNewTouch, isTap);
            IfAlive(m_TouchNavigationService)?.UpdateDestinationVisual(true, isNewTouch, aimedAt, false);
        }
        return true;
    }

    public override void OnMovingStopped()
    {
        IfAlive(m_TouchNavigationService)?.UpdateDestinationVisual(false, true, Vector3.Zero, false);
        if (CurrentCharacterContext is { HasActionsInQueue: true } context)
        {
            context.GoToNextStateInQueue();
        }
        else
        {
            GoToState(eCharacterStateID.IDLE);
        }
    }

    public override void OnTouchBegan(TouchEvent touch)
        => GetController<CharacterAnimationController>()?.TriggerAnimationEvent(Animation.eAnimationEvent.ON_TAPPED);

    public override void OnTouchTapped(TouchEvent touch) => DropCarriedItem();
}
