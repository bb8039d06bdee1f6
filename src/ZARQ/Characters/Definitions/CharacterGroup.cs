/*
 * Ties a pup's name to the ID and the asset reference of its form on foot and its form in the
 * vehicle, and says which of the two should be loaded. It only holds authored data; loading is up
 * to the callers.
 */
using System;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A pup and its two forms.</summary>
[Serializable]
public sealed class CharacterGroup
{
    [Authored]
    private string m_Name = "";

    [Authored]
    private CharacterName m_CharacterName;

    [Authored]
    private CharacterID m_OnFootID;

    /// <summary>
    /// Stored as a negative, so an entry where nobody set it loads the form; LoadOnFootID turns it
    /// round.
    /// </summary>
    [Authored]
    private bool m_DontLoadOnFoot;

    [Authored]
    private CharacterID _inVehicleID;

    [Authored]
    private bool m_DontLoadInVehicle;

    [Authored]
    private AssetReference _onFootReference = new();

    [Authored]
    private AssetReference _inVehicleReference = new();

    /// <summary>Only editor tools use this.</summary>
    public string Name => m_Name;

    public CharacterName CharacterName => m_CharacterName;

    public CharacterID OnFootID => m_OnFootID;

    public CharacterID InVehicleID => _inVehicleID;

    public AssetReference OnFootReference => _onFootReference;

    public AssetReference InVehicleReference => _inVehicleReference;

    public bool LoadOnFootID => !m_DontLoadOnFoot;

    public bool LoadInVehicle => !m_DontLoadInVehicle;
}
