/*
 * Holds the pup still while its line comes back, then ends the state once the line reports
 * completion.
 */
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup take its line back, and ends the state.</summary>
public sealed class WorldObjectDetachBehaviour : WorldObjectInteractionBehaviour
{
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
            // Added before Detach, so that a completion inside that call isn't missed, and removed
            // at the end, so that later completions of the line don't reach this behaviour.
            line.OnComplete += OnDetachCompleted;
            AtEnd(() => line.OnComplete -= OnDetachCompleted);
            line.Detach();
        }
    }

    private void OnDetachCompleted()
    {
        CurrentWorldObject.ForceEndCurrentState();
    }
}
