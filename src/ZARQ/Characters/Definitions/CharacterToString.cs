/*
 * Gives a text for one form of a pup, either fixed or drawn from a list, and falls back to a
 * default for forms without an entry.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.Characters;

/// <summary>A text for one form of a pup.</summary>
[Serializable]
public sealed class CharacterToString
{
    public CharacterID m_CharacterID;
    public string m_Value = "";
    public bool m_UseRandomValue;
    public List<string> m_RandomValues = [];

    /// <summary>
    /// Drawn anew on each read, so two reads can differ; keep the result if it is needed twice.
    /// </summary>
    public string Value => m_UseRandomValue ? m_RandomValues.GetRandom() : m_Value;
}

/// <summary>A text, and others for the forms that need their own.</summary>
[Serializable]
public sealed class CharacterToStringOverrideList
{
    [Authored]
    private string m_DefaultValue = "";

    [Authored]
    private List<CharacterToString> m_CharacterOverrides = [];

    /// <summary>
    /// Needed beside the other constructor, since C# then no longer adds one without parameters.
    /// </summary>
    public CharacterToStringOverrideList()
    {
    }

    public CharacterToStringOverrideList(string defaultValue) => m_DefaultValue = defaultValue;

    public string DefaultValue => m_DefaultValue;

    public List<CharacterToString> CharacterOverrides => m_CharacterOverrides;

    /// <summary>
    /// The first entry for the form wins, and it replaces the default even when its text is empty.
    /// </summary>
    public string GetValue(CharacterID characterID)
        => m_CharacterOverrides.Find(entry => entry.m_CharacterID == characterID) is { } found ? found.Value : m_DefaultValue;
}
