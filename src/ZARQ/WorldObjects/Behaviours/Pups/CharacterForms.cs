using Engine.Objects;
using Roded.Debugging;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Which form of which pup the parts of world objects go by before anybody has changed it.</summary>
internal static class CharacterForms
{
    public static CharacterID GetCurrent()
        => Locator.Get<CharacterService>() is { } characters ? characters.CurrentCharacter?.CharacterID ?? characters.InitialCurrentCharacterID : CharacterID.NONE;

    /// <summary>Returns a form of a pup, or null and an error in the log if it isn't loaded.</summary>
    /// <param name="behaviour">The name of the calling behaviour, for the log.</param>
    [AliveOrNull]
    public static Character Find(CharacterID characterID, string behaviour)
    {
        var pup = Locator.Get<CharacterService>()?.GetCharacter(characterID);
        if (!Alive(pup))
        {
            Devorni.LogError("WorldObject", $"[{behaviour}] Couldnt find character {characterID}, aborting behaviour");
        }
        return IfAlive(pup);
    }
}
