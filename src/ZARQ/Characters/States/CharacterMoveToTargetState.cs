using Engine.Numbers;
using ZARQ.Services;
using ZARQ.StateMachines;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup goes to a world object; what it does there comes next.</summary>
public class CharacterMoveToTargetState : CharacterState
{
    private CharacterLineOfSightController m_LineOfSightController;
    private NavigationController m_NavigationController;
    private BasePickupController m_PickupController;
    private WorldObject m_CurrentTargetWorldObject;
    private Vector3 m_TargetPosition;

    // It need not go all the way: to see the target is enough.
    private bool m_LineOfSightCheck;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_LineOfSightController = GetController<CharacterLineOfSightController>();
        m_NavigationController = GetController<NavigationController>();
        m_PickupController = GetController<BasePickupController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        StopListening();
        (m_LineOfSightController, m_NavigationController, m_PickupController, m_CurrentTargetWorldObject) = (null, null, null, null);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        var context = CurrentCharacterContext;
        if (context.PupOnGround && !CurrentCharacter.IsOnFoot)
        {
            context.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE, insertIndex: 0);
            context.AddStateToActionQueue(eCharacterStateID.MOVE_TO_TARGET, insertIndex: 1);
            context.GoToNextStateInQueue();
            return;
        }
        m_CurrentTargetWorldObject = CurrentCharacter.CharacterBehaviourHandler?.CurrentWorldObject;
        if (Alive(m_CurrentTargetWorldObject))
        {
            MoveToTarget();
        }
        else
        {
            // It went while the pup was on the way into its vehicle.
            OnEnd();
        }
    }

    public override void OnEnd()
    {
        base.OnEnd();
        m_LineOfSightCheck = false;
        ClearActionQueue();
        GetController<FacingTargetController>()?.CancelRotate();
        StopListening();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        m_LineOfSightCheck = false;
        StopListening();
    }

    /// <summary>Gives the approach up. What follows it decides where the pup goes.</summary>
    public override bool TryManualMove(Vector3 destination, bool isNewTouch, bool isTap)
    {
        OnEnd();
        return false;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsRunning || !Alive(m_CurrentTargetWorldObject) || !IsCloseEnough())
        {
            return;
        }
        m_LineOfSightCheck = false;
        StopListening();
        IfAlive(m_NavigationController)?.Stop();
        GoOn();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Dispose();
    }

    private bool IsCloseEnough()
        => (m_LineOfSightCheck && Alive(m_LineOfSightController) && m_LineOfSightController.IsInLineOfSight(m_CurrentTargetWorldObject))
            || (Alive(m_PickupController) && CurrentCharacter.CharacterBehaviourHandler is { CurrentBehaviourType: eItemBehaviourType.PICKUP }
                && m_PickupController.IsAtPositionToPickup(m_CurrentTargetWorldObject, 0));

    private void MoveToTarget()
    {
        var target = m_CurrentTargetWorldObject;
        var interaction = target.GetController<WorldObjectInteractionController>();
        var anchor = IfAlive(interaction)?.CharacterAnchor;
        m_LineOfSightCheck = (!Alive(interaction) && target.GetActiveBehaviour<ShootableBehavior>() is { ForceUseLineOfSight: true })
            || (!Alive(anchor) && Alive(m_PickupController) && m_PickupController.CanPickupFromRange);
        m_TargetPosition = Alive(anchor) && !m_LineOfSightCheck ? anchor.Position : target.Transform.Position;
        if (Alive(m_NavigationController))
        {
            if (!m_LineOfSightCheck)
            {
                m_NavigationController.OnMovementDone += OnMovedToTarget;
            }
            m_NavigationController.MoveTo(m_TargetPosition, false, true);
        }
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(false, false, Vector3.Zero, false);
    }

    private void OnMovedToTarget()
    {
        StopListening();
        GoOn();
    }

    private void StopListening()
    {
        if (Alive(m_NavigationController))
        {
            m_NavigationController.OnMovementDone -= OnMovedToTarget;
        }
    }
}
