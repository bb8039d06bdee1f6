using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Which form of which pup the parts of world objects go by before anybody has changed it.</summary>
internal static class CharacterForms
{
    public static CharacterID GetCurrent()
        => Locator.Get<CharacterService>() is { } characters ? characters.CurrentCharacter?.CharacterID ?? characters.InitialCurrentCharacterID : CharacterID.NONE;
}
