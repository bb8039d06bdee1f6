/*
 * Ends the whale ride by placing whale and pup at the anchors of the place the payoff used, and
 * turning off both of its camera zones. A pup standing beside its vehicle is first sent back into
 * it, and the exit waits for that.
 */
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>The pup gets off on land, and the whale is out in the water.</summary>
public sealed class WhaleRodeoExitBehaviour : RodeoExitBehaviour
{
    private const string DEVORNI_TAG = "Rodeo Activity";

    [Authored, Needed]
    private WhaleRodeoPayoffBehaviour m_PayoffBehaviour;

    public override void ActivateBehavior()
    {
        var place = m_PayoffBehaviour.CurrentPayoffData;
        m_PayoffBehaviour.PlaceCharactersAtPayoffPosition(place.m_ExitPayoffWhaleAnchor, place.m_PupAnchor);
        place.Show(whale: false, pup: false);
        if (Pup is { IsOnFoot: false, CharacterContext: { PupOnGround: true } vehicle })
        {
            Devorni.LogErrorFormat(DEVORNI_TAG, "The activity {0}'s payoff ends with the character to be in vehicle prefab, this should not happen", CurrentWorldObject?.SceneObject.Name);
            vehicle.ClearActionQueue();
            vehicle.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE);
            vehicle.AddStateToActionQueue(eCharacterStateID.MOVING, _ => Exit());
            vehicle.GoToNextStateInQueue();
            // Skips the base, since the callback queued with MOVING calls Exit after
            // PUP_TO_VEHICLE.
            return;
        }
        base.ActivateBehavior();
    }
}
