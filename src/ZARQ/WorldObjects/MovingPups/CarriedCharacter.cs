using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Takes a pup out of its own hands while something else moves it, and gives it back.</summary>
internal static class CarriedCharacter
{
    public static void TakeOver(Character character)
    {
        character.CharacterContext.SetState(eCharacterStateID.MOVE_BY_OTHER);
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(isMoving: false, newTouch: true, Vector3.Zero, isInteraction: false);
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
    }

    public static void GiveBack(Character character, eCharacterStateID state)
    {
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(true);
        character.CharacterContext.SetState(state);
    }
}
