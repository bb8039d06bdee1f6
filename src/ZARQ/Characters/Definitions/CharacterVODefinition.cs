using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

[Serializable]
public sealed class CharacterVODefinitionData
{
    public CharacterName m_CharacterName;
    public CharacterVOData m_CharacterVOData;
}

/// <summary>The lines of all pups.</summary>
public sealed class CharacterVODefinition : DataAsset
{
    [Authored]
    private List<CharacterVODefinitionData> m_CharacterVODataList = [];

    public void Initialize()
    {
    }

    [AliveOrNull]
    public CharacterVOData GetCharacterVOData(CharacterName characterName)
        => m_CharacterVODataList.Find(data => data.m_CharacterName == characterName)?.m_CharacterVOData;
}
