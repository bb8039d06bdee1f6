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

/// <summary>What a pup wears in each world.</summary>
public class CharacterCostumeData : DataAsset
{
    [Authored]
    protected List<CostumeData> m_CostumeData = [];

    public CostumeData GetCharacterCostumeInfo(World world) => null;
}
