using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>What a pup wears in one world.</summary>
[Serializable]
public sealed class CostumeData
{
    public string m_WorldType = nameof(World.HARBOR_VALE);
    public Color m_CollarColor = Color.Black;
}

/// <summary>What a pup wears in each world; of two for one world the first counts.</summary>
public sealed class CharacterCostumeData : DataAsset
{
    [Authored]
    private List<CostumeData> m_CostumeData = [];

    /// <returns>Null where it wears nothing special.</returns>
    public CostumeData GetCharacterCostumeInfo(World world)
        => world is null || world == World.NONE ? null : m_CostumeData.Find(costume => costume.m_WorldType == world.Value);
}
