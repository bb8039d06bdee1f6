using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Brings the pup to its place below an animal in need, and gets the ladder ready.</summary>
public class WorldObjectPrepareToSaveCritterBehavior : WorldObjectInteractionBehaviour
{
    /// <summary>Seconds.</summary>
    private const float MOVE_DURATION = 1;

    [Authored]
    protected List<CharacterToTransform> m_CharactersToAnchor = [];

    [Authored]
    protected List<CharacterToTransform> m_CharactersToFacingAnchor = [];

    [Authored]
    protected Transform m_CritterAnchor;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } character)
        {
            return;
        }
        character.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
        if (CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_CharactersToAnchor) is not { } anchor)
        {
            OnMoveToSequenceDone();
            return;
        }
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
        var facing = CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_CharactersToFacingAnchor) ?? anchor;
        character.GetCharacterController<FacingTargetController>()?.RotateTowardTarget(facing.Position, false, null);
        character.Transform.TweenPosition(anchor.Position, MOVE_DURATION).OnCompleted(OnMoveToSequenceDone);
    }

    /// <summary>The pup is in its place.</summary>
    protected virtual void OnMoveToSequenceDone() => CatInTreeInteractionController.Ladder?.Prepare(m_CritterAnchor, OnPreparationCompleted);

    protected virtual void OnPreparationCompleted()
    {
        IfAlive(m_WorldObjectInteractionController)?.ShowCancelButton();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>Lets the pup look up into the tree.</summary>
public sealed class CatInTreePrepareToSaveCritterBehavior : WorldObjectPrepareToSaveCritterBehavior
{
    protected override void OnMoveToSequenceDone()
    {
        base.OnMoveToSequenceDone();
        IfAlive(m_WorldObjectInteractionController)?.SetCameraZoneEnable(true);
    }
}
