using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Remembers what the pup is busy with in the town.</summary>
public class CharacterInteractionController : BaseCharacterController
{
    [AliveOrNull]
    public WorldObjectInteractionController WorldObjectInteractionController => null;

    public void StartInteraction(WorldObjectInteractionController interactionController)
    {
    }

    public void OnInteractionDone()
    {
    }
}
