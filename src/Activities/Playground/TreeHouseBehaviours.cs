using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Waits for a pup that wants to go up.</summary>
public sealed class TreeHouseIdleBehaviour : WorldObjectInteractionBehaviour
{
    /// <summary>Belong to the ruin that it once was.</summary>
    [Authored]
    private List<SceneObject> m_UnrepairedObjects = [];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        foreach (var part in m_UnrepairedObjects)
        {
            if (Alive(part))
            {
                part.SetActive(false);
            }
            else
            {
                Devorni.LogError($"{nameof(TreeHouseIdleBehaviour)} misses one of its {nameof(m_UnrepairedObjects)}", this);
            }
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        // If the way up is given up, the thing returns to this state.
        IfAlive(m_Context)?.SetInitialState(m_Context.CurrentWorldObjectState, force: true);
    }

    public override void StartInteraction()
    {
        base.StartInteraction();
        if (!m_ForceEndOfStateOnStartInteraction)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}

/// <summary>Lets the pup get into the lift.</summary>
public sealed class TreeHouseMoveToElevatorBehaviour : WorldObjectBehavior
{
    private const float MoveTime = 1;
    private const float TurnTime = 0.5f;

    [Authored, Needed]
    private Transform m_MoveToAnchor;

    private Tween m_Sequence;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } pup)
        {
            return;
        }
        // The pup stays inside until the thing lets it go: the next state moves the basket in which it sits.
        pup.Carried.Take(CurrentWorldObject, m_MoveToAnchor);
        Hold(pup.Landed);
        m_Sequence = Tweens.Sequence()
            .Append(pup.Transform.TweenLocalPosition(Vector3.Zero, MoveTime))
            .Join(pup.Transform.TweenLocalRotation(Vector3.Zero, TurnTime))
            .OnCompleted(OnCharacterMovementDone);
        // Also when it is given up: the pup is no longer in the lift.
        AtEnd(() => m_Sequence.Kill());
    }

    private void OnCharacterMovementDone() => CurrentWorldObject?.ForceEndCurrentState();
}

/// <summary>The wheel on the display winds the pup up into the tree. The empty lift comes down by itself.</summary>
public sealed class TreeHouseSpinTheWheelBehaviour : SpinTheWheelBehaviour
{
    private const float MOVE_ELEVATOR_DOWN_DURATION = 1;

    [Authored, Needed]
    private Transform m_CharacterAnchor;

    /// <summary>A part of the name of the object that carries the pup.</summary>
    [Authored, Needed]
    private string m_CharacterAnchorParentName;

    private Tween m_MoveDownElevatorTweener;

    [AliveOrNull]
    private WorldObjectInteractionController Interaction => CurrentWorldObject?.GetController<WorldObjectInteractionController>();

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        var found = new List<Transform>();
        CurrentWorldObject?.Transform.FindChildrenByName(found, m_CharacterAnchorParentName);
        if (found.Count > 0)
        {
            m_CharacterAnchor.SetParent(found[0]);
        }
        else
        {
            Devorni.LogError($"TreeHouse.TreeHouseSpinTheWheelBehaviour could not find a parent named {m_CharacterAnchorParentName}", this);
        }
    }

    public override void Dispose()
    {
        m_MoveDownElevatorTweener?.Kill();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        m_MoveDownElevatorTweener?.Kill();
        base.ActivateBehavior();
        Interaction?.ShowCancelButton();
        if (Pup is { } pup)
        {
            pup.Carried.Take(CurrentWorldObject, m_CharacterAnchor);
            Hold(pup.Landed);
            pup.CharacterContext?.SetState(eCharacterStateID.MOVE_BY_OTHER);
            pup.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            SetAnimationRunners(isOn: false);
        }
    }

    public override void DeactivateBehavior()
    {
        SetAnimationRunners(isOn: true);
        base.DeactivateBehavior();
    }

    protected override void OnTimelineCompleted()
    {
        base.OnTimelineCompleted();
        Interaction?.HideCancelButton();
        SetAnimationRunners(isOn: true);
        MoveElevatorDown();
    }

    private void MoveElevatorDown()
    {
        m_MoveDownElevatorTweener?.Kill();
        m_MoveDownElevatorTweener = Tweens.To(() => m_TimelineRatio, OnElevatorRatioUpdate, 0, MOVE_ELEVATOR_DOWN_DURATION).WithTarget(this);
        SFX.Play("ZARQ_TH_PlatformDown");
    }

    private void OnElevatorRatioUpdate(float ratio)
    {
        m_TimelineRatio = ratio;
        TimelineUtility.Scrub(m_Timeline, ratio);
    }

    private void SetAnimationRunners(bool isOn) => Pup?.GetCharacterController<CharacterAnimationController>()?.UpdateAnimationRunners = isOn;
}

/// <summary>Puts the pup down beside the tree if the way up is given up.</summary>
public sealed class TreeHouseInteractionController : WorldObjectInteractionController
{
    public override void Cancel()
    {
        base.Cancel();
        if (!Alive(m_CharacterService) || m_CharacterService.CurrentCharacter is not { } pup)
        {
            return;
        }
        if (Alive(m_OnCancelCharacterAnchor))
        {
            pup.Transform.Position = m_OnCancelCharacterAnchor.Position;
        }
        pup.Carried.GiveBack(WorldObject);
        if (Alive(m_OnCancelRotateTowardAnchor))
        {
            pup.GetCharacterController<FacingTargetController>()?.RotateTowardTarget(m_OnCancelRotateTowardAnchor.Position, snap: true);
        }
        m_CharacterService.SetManualMoveDestinationToAfterFormChangePosition();
        m_CharacterService.CheckCharacterFormOnLateUpdate = true;
    }
}
