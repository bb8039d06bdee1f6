using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Every pup of the game with its forms.</summary>
public sealed class CharacterGroupCollection : DataAsset
{
    [Authored]
    private List<CharacterGroup> m_CharacterGroups = [];

    /// <summary>Null for a pup that has none.</summary>
    public CharacterGroup GetCharacterGroup(CharacterName characterName) => m_CharacterGroups.Find(group => group.CharacterName == characterName);

    public bool IsCharacterPartOfTheGroup(CharacterName characterName) => GetCharacterGroup(characterName) is not null;

    /// <summary>The pup to which a form belongs.</summary>
    public CharacterName GetCharacterName(CharacterID characterID)
        => m_CharacterGroups.Find(group => group.OnFootID == characterID || group.InVehicleID == characterID)?.CharacterName ?? CharacterName.NONE;
}
