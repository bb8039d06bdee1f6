using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

[Serializable]
public sealed class CharacterCostumeDefinitionData
{
    public CharacterName m_CharacterName;
    public CharacterCostumeData m_CostumeData;
}

/// <summary>What each pup wears in each world.</summary>
public sealed class CharacterCostumeDefinition : DataAsset
{
    [Authored]
    private List<CharacterCostumeDefinitionData> m_CharacterCostumeDefinitionDataList = [];

    public void Initialize()
    {
    }

    [AliveOrNull]
    public CharacterCostumeData GetCharacterCostumeData(CharacterName characterName)
        => m_CharacterCostumeDefinitionDataList.Find(data => data.m_CharacterName == characterName)?.m_CostumeData;
}
