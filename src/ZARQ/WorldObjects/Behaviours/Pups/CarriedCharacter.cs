using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Takes a pup out of its own hands while something else moves it, and gives it back.</summary>
internal static class CarriedCharacter
{
    /// <summary>Whom something may take. A pup that the player has just left only rolls to a stop, and would never be given back.</summary>
    public static Character Next => Locator.Get<CharacterService>()?.CurrentCharacter is { } character && character.CurrentStateID != eCharacterStateID.INACTIVE ? character : null;

    public static void TakeOver(Character character)
    {
        character.CharacterContext.SetState(eCharacterStateID.MOVE_BY_OTHER);
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(isMoving: false, newTouch: true, Vector3.Zero, isInteraction: false);
        if (character.GetCharacterController<NavigationController>() is { } navigation)
        {
            // Who has backed up to it looks ahead now.
            navigation.FlipMovingDirection(NavigationController.eMovingDirection.FORWARD);
            navigation.EnableNavAgent(false);
        }
    }

    public static void GiveBack(Character character, eCharacterStateID state)
    {
        character.GetCharacterController<NavigationController>()?.TakeBack();
        character.CharacterContext.SetState(character.IsCurrentCharacter ? state : eCharacterStateID.INACTIVE);
    }

    /// <summary>Among the other pups again, unless the next state has taken it along already.</summary>
    public static void PutBack(Transform from)
    {
        if (Locator.Get<CharacterService>() is { CurrentCharacter: { } character } characters && (!Alive(from) || character.Transform.Parent == from))
        {
            character.Transform.SetParent(characters.CharactersAnchor);
        }
    }
}
