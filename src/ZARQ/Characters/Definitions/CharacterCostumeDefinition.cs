/*
 * Looks up the costume data of a pup by name. The authored list is turned into pairs for the
 * PupTable base class, whose Find does the search, and GetCharacterCostumeData adds a log entry
 * for gaps in development builds.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.Characters;

[Serializable]
public sealed class CharacterCostumeDefinitionData
{
    public CharacterName m_CharacterName;
    public CharacterCostumeData m_CostumeData;
}

/// <summary>The costumes of all pups in all worlds.</summary>
public sealed class CharacterCostumeDefinition : PupTable<CharacterCostumeData>
{
    [Authored]
    private List<CharacterCostumeDefinitionData> m_CharacterCostumeDefinitionDataList = [];

    /// <summary>
    /// Evaluated lazily: each enumeration reads the authored list again.
    /// </summary>
    protected override IEnumerable<(CharacterName Name, CharacterCostumeData Data)> Entries => m_CharacterCostumeDefinitionDataList.Select(static entry => (entry.m_CharacterName, entry.m_CostumeData));

    /// <summary>Null for a pup without any.</summary>
    [AliveOrNull]
    public CharacterCostumeData GetCharacterCostumeData(CharacterName characterName)
    {
        var data = Find(characterName);
        if (!Alive(data) && BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Info($"[CharacterCostumeDefinition] Missing Character Costume data for character {characterName}", this);
        }
        // Turns data that is no longer alive into a real null, so callers can test it with ?. and
        // ??.
        return IfAlive(data);
    }
}
