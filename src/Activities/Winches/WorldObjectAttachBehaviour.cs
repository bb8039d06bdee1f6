using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup fasten its line to the thing, and ends the state.</summary>
public class WorldObjectAttachBehaviour : WorldObjectInteractionBehaviour
{
    [Authored]
    private List<CharacterToTransform> m_CharactersToAnchor = [];

    [Authored]
    private List<CharacterToTransform> m_CharactersToRotateTowardAnchors = [];

    /// <summary>The hook follows the thing when that moves.</summary>
    [Authored]
    private bool _keepUpdatingWinchPosition;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } character)
        {
            return;
        }
        character.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        if (WorldObjectAttachInteractionController.FindLine(character) is { } line)
        {
            line.OnComplete += OnAttachCompleted;
            // A pup that gives up pulls the line back in, which completes as well.
            AtEnd(() => line.OnComplete -= OnAttachCompleted);
            var controller = CurrentWorldObject.GetController<WorldObjectAttachInteractionController>();
            // By itself it goes on looking where it has looked since it came.
            var facing = CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_CharactersToRotateTowardAnchors)
                ?? CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_CharactersToAnchor) ?? IfAlive(controller)?.RotateTowardAnchor;
            line.Attach(controller, facing, _keepUpdatingWinchPosition);
        }
    }

    protected virtual void OnAttachCompleted()
    {
        CurrentWorldObject.ForceEndCurrentState();
    }
}
