/*
 * Answers which colours, ramps and crate pictures belong to a pup. The authored list is indexed by
 * name on the first request, and all colour getters go through GetUIData, which falls back from a
 * costume to the pup's base name. The static methods for the gift crates don't use that data: they
 * sort names into families and choose fixed values by family.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>The colours of a pup wherever the interface shows it.</summary>
[Serializable]
public sealed class CharacterUIData
{
    public CharacterName m_CharacterName;
    public Texture m_BaseColorRamp;
    public Texture m_TopColorRamp;
    public Color m_BaseColor;
    public Color m_TopColor;
    public Color m_CompassColor;
    public Color m_TreatColor;
}

/// <summary>The colours of all pups in the interface. A pup without any answers magenta.</summary>
public sealed class CharacterUIDefinition : DataAsset
{
    [Authored]
    private List<CharacterUIData> m_CharacterUIDatas = [];

    [Authored]
    private WorldTreatVisualDictionary _worldTreatVisuals = new();

    /// <summary>
    /// Null until Initialize has run; GetUIData builds it when needed.
    /// </summary>
    private Dictionary<CharacterName, CharacterUIData> m_DataDictCharacterUI;

    public void Initialize()
    {
        m_DataDictCharacterUI = [];
        foreach (var data in m_CharacterUIDatas)
        {
            // The first entry for a name is kept, later ones are only reported.
            if (!m_DataDictCharacterUI.TryAdd(data.m_CharacterName, data))
            {
                Devorni.LogWarning($"UI Datas have two entries of {data.m_CharacterName} . This shouldn't happen. Fix offline.", this);
            }
        }
    }

    /// <summary>
    /// Null when neither the name nor its base name has an entry. The getters below turn that into
    /// a null texture or magenta.
    /// </summary>
    public CharacterUIData GetUIData(CharacterName characterName)
    {
        if (m_DataDictCharacterUI is not { Count: > 0 })
        {
            Initialize();
        }
        // In a costume it keeps its colours, unless that has its own.
        return m_DataDictCharacterUI.GetValueOrDefault(characterName)
            ?? (GameConstants.GetBaseCharacterName(characterName, out var home) ? m_DataDictCharacterUI.GetValueOrDefault(home) : null);
    }

    [AliveOrNull]
    public Texture GetBaseColorRamp(CharacterName characterName) => IfAlive(GetUIData(characterName)?.m_BaseColorRamp);

    [AliveOrNull]
    public Texture GetTopColorRamp(CharacterName characterName) => IfAlive(GetUIData(characterName)?.m_TopColorRamp);

    public Color GetBaseColor(CharacterName characterName) => GetUIData(characterName)?.m_BaseColor ?? Color.Magenta;

    public Color GetTopColor(CharacterName characterName) => GetUIData(characterName)?.m_TopColor ?? Color.Magenta;

    public Color GetCompassColor(CharacterName characterName) => GetUIData(characterName)?.m_CompassColor ?? Color.Magenta;

    public Color GetTreatColor(CharacterName characterName) => GetUIData(characterName)?.m_TreatColor ?? Color.Magenta;

    /// <summary>
    /// Null for no world and for a world without an entry.
    /// </summary>
    public TreatVisualData GetWorldTreatVisual(World world) => world is not null && _worldTreatVisuals.TryGetValue(world, out var visual) ? visual : null;

    /// <summary>Where a pup's picture lies on the texture of the gift crates.</summary>
    public static Vector2 GetCharacterMaterialOffset(CharacterName characterName, World world) => GetFamily(characterName) switch
    {
        Family.Home => new Vector2(0, 0.6666f),
        Family.Mountain => new Vector2(0.3333f, 0.3333f),
        Family.Dino => new Vector2(0.6666f, 0.3333f),
        Family.Moto => new Vector2(0.3333f, 0.6666f),
        Family.Valdro => new Vector2(0.6666f, 0.6666f),
        _ => GetDefaultMaterialOffset(world),
    };

    /// <summary>
    /// The pictures lie in a grid of thirds, so offsets are 0, 0.3333 or 0.6666. The world matters
    /// only for pups without a family.
    /// </summary>
    public static Vector2 GetDefaultMaterialOffset(World world) => world == World.SAUR_VALE ? Vector2.Zero : new Vector2(0, 0.3333f);

    /// <summary>
    /// Arms are tried from the top. Of the home family only JUNGLE_WENDRO has its own colour; the
    /// others fall through to the last arm, together with pups of no family.
    /// </summary>
    public static Color32 GetCharacterCrateColor(CharacterName characterName) => GetFamily(characterName) switch
    {
        Family.Mountain => new Color32(28, 190, 220),
        Family.Dino => new Color32(5, 131, 167),
        Family.Home when characterName == CharacterName.JUNGLE_WENDRO => new Color32(96, 113, 60),
        Family.Moto => new Color32(231, 24, 78),
        Family.Valdro => new Color32(130, 101, 172),
        _ => new Color32(63, 103, 209),
    };

    // Pups whose gifts look alike.
    private enum Family
    {
        None,
        Home,
        Mountain,
        Dino,
        Moto,
        Valdro,
    }

    /// <summary>
    /// The ranges rest on the numeric order of CharacterName: a name inserted between two ends
    /// joins that family, and reordering the enum changes who belongs where. Names outside all
    /// ranges get None and so the default picture and colour.
    /// </summary>
    private static Family GetFamily(CharacterName characterName) => characterName switch
    {
        >= CharacterName.DORVO and <= CharacterName.BRINDO or CharacterName.JUNGLE_WENDRO or CharacterName.GENERIC => Family.Home,
        CharacterName.NIVKA => Family.Mountain,
        CharacterName.DINO_SAURIN or (>= CharacterName.DINO_DORVO and <= CharacterName.DINO_BRINDO) => Family.Dino,
        >= CharacterName.MOTO_FERROX and <= CharacterName.MOTO_PELKO => Family.Moto,
        >= CharacterName.VALDRO_DORVO and <= CharacterName.VALDRO_NIVKA => Family.Valdro,
        _ => Family.None,
    };
}
