using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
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

    public void Initialize()
    {
    }

    public CharacterUIData GetUIData(CharacterName characterName) => m_CharacterUIDatas.Find(data => data.m_CharacterName == characterName);

    [AliveOrNull]
    public Texture GetBaseColorRamp(CharacterName characterName) => GetUIData(characterName)?.m_BaseColorRamp;

    [AliveOrNull]
    public Texture GetTopColorRamp(CharacterName characterName) => GetUIData(characterName)?.m_TopColorRamp;

    public Color GetBaseColor(CharacterName characterName) => GetUIData(characterName)?.m_BaseColor ?? Color.Magenta;

    public Color GetTopColor(CharacterName characterName) => GetUIData(characterName)?.m_TopColor ?? Color.Magenta;

    public Color GetCompassColor(CharacterName characterName) => GetUIData(characterName)?.m_CompassColor ?? Color.Magenta;

    public Color GetTreatColor(CharacterName characterName) => GetUIData(characterName)?.m_TreatColor ?? Color.Magenta;

    public TreatVisualData GetWorldTreatVisual(World world) => _worldTreatVisuals.TryGetValue(world, out var visual) ? visual : null;

    /// <summary>Where a pup's picture lies on the texture of the gift crates.</summary>
    public static Vector2 GetCharacterMaterialOffset(CharacterName characterName, World world) => GetDefaultMaterialOffset(world);

    public static Vector2 GetDefaultMaterialOffset(World world) => Vector2.Zero;

    public static Color GetCharacterCrateColor(CharacterName characterName) => Color.White;
}
