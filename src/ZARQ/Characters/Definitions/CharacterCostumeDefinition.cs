using System;
using System.Collections.Generic;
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
public sealed class CharacterCostumeDefinition : DataAsset
{
    [Authored]
    private List<CharacterCostumeDefinitionData> m_CharacterCostumeDefinitionDataList = [];

    private Dictionary<CharacterName, CharacterCostumeData> m_CharacterToCostumeData;

    public void Initialize()
    {
        m_CharacterToCostumeData = [];
        foreach (var data in m_CharacterCostumeDefinitionDataList)
        {
            m_CharacterToCostumeData.TryAdd(data.m_CharacterName, data.m_CostumeData);
        }
    }

    /// <summary>Null for a pup without any.</summary>
    [AliveOrNull]
    public CharacterCostumeData GetCharacterCostumeData(CharacterName characterName)
    {
        if (m_CharacterToCostumeData is not { Count: > 0 })
        {
            Initialize();
        }
        var data = m_CharacterToCostumeData.GetValueOrDefault(characterName);
        if (!Alive(data) && BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Info($"[CharacterCostumeDefinition] Missing Character Costume data for character {characterName}", this);
        }
        return IfAlive(data);
    }
}
