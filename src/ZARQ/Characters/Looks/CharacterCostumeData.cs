using System;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>The costume of a pup in one world.</summary>
[Serializable]
public sealed class CostumeData
{
    public string m_WorldType = nameof(World.HARBOR_VALE);
    public Color m_CollarColor = Color.Black;
}

/// <summary>The costumes of a pup in all worlds. If a world has two entries, the first one counts.</summary>
public sealed class CharacterCostumeData : DataAsset
{
    [Authored]
    private List<CostumeData> m_CostumeData = [];

    /// <returns>Null where it wears nothing special.</returns>
    public CostumeData GetCharacterCostumeInfo(World world)
    {
        if (world is null || world == World.NONE)
        {
            return null;
        }
        var costume = m_CostumeData.Find(costume => costume.m_WorldType == world.Value);
        if (costume is null && BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Info($"[CharacterCostumeData] Missing Character Costume for world {world}", this);
        }
        return costume;
    }
}
