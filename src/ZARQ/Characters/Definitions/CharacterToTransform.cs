using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A place for one form of a pup.</summary>
[Serializable]
public sealed class CharacterToTransform
{
    public CharacterID m_CharacterID;
    public Transform m_Transform;

    /// <summary>Null when the list has none for this form.</summary>
    [AliveOrNull]
    public static Transform GetCharacterCustomAnchor(CharacterID characterID, List<CharacterToTransform> anchors)
        => anchors.Find(entry => entry.m_CharacterID == characterID)?.m_Transform;
}

/// <summary>A place, and others for the forms that need their own.</summary>
[Serializable]
public sealed class CharacterToTransformOverrideList
{
    [Authored]
    private Transform m_DefaultValue;

    [Authored]
    private List<CharacterToTransform> m_CharacterOverrides = [];

    [AliveOrNull]
    public Transform DefaultValue => m_DefaultValue;

    public List<CharacterToTransform> CharacterOverrides => m_CharacterOverrides;

    [AliveOrNull]
    public Transform GetValue(CharacterID characterID)
        => m_CharacterOverrides.Find(entry => entry.m_CharacterID == characterID) is { } found ? found.m_Transform : m_DefaultValue;
}
