using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A broken thing that waits for a pup with the right part.</summary>
public class BrokenBehaviour : CompassTargetBehaviour
{
    /// <summary>Where a tap sends the pup; to the object when there is none.</summary>
    [Authored]
    protected Transform m_TapToMoveToAnchor;

    [Authored]
    protected bool _showHintVFXOnActivate;

    protected RepairController m_RepairController;

    // In metres: if another pup stands before the thing, the one that is sent there stops beside that one.
    private const float BESIDE = 7;

    // Where a touch sends the pup.
    private Vector3 PlaceBefore => Alive(m_TapToMoveToAnchor) ? m_TapToMoveToAnchor.Position : Transform.Position;

    /// <summary>The player's pup holds the right part and is free to use it.</summary>
    protected bool CanStartRepair
        => Pup is { } pup
            && Alive(m_RepairController)
            && pup.CharacterContext?.CurrentCharacterState is { } state
            && eCharacterStateID.IsSavable(state.StateId)
            && pup.GetCharacterController<BasePickupController>() is { CharacterSequenceComplete: true, PickupTarget: { } carried }
            && carried.GetController<RepairPartController>() is { } part
            && m_RepairController.Fits(part);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_RepairController = CurrentWorldObject?.GetController<RepairController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_showHintVFXOnActivate)
        {
            ShowVFX();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Pup is { } pup && pup.ManualMoveDestination == PlaceBefore && pup.GetCharacterController<NavigationController>() is { HasReachedDestination: true }
            && Vector3.Distance(pup.Transform.Position, Transform.Position) < BESIDE)
        {
            TryRepair();
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        TryRepair();
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        TryRepair();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup?.GetCharacterController<BasePickupController>()?.PickupTarget?.GetController<RepairPartController>() is { } part)
        {
            m_RepairController.Repair(part);
        }
        HideVFX();
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (Pup is not { } pup)
        {
            return;
        }
        var destination = PlaceBefore;
        pup.TryManualMoveTo(destination, isNewTouch: true, isTap: true);
        if (eCharacterStateID.IsCharacterMoving(pup.CurrentStateID))
        {
            var isMoving = pup.GetCharacterController<NavigationController>()?.Agent?.IsStopped == false;
            Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(isMoving, newTouch: true, destination, isInteraction: true);
        }
    }

    private void TryRepair()
    {
        if (CanStartRepair)
        {
            TriggerBehavior();
        }
    }
}
