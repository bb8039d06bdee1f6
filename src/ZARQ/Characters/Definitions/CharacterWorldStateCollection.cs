using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Where one pup is when nobody plays it.</summary>
[Serializable]
public sealed class CharacterWorldStateData
{
    public const string WORLD_POSITION_PREFIX = "WorldPosition";
    public const string WORLD_EULER_ANGLES_PREFIX = "WorldEulerAngles";

    [Authored]
    private string m_Name = "";

    [Authored]
    private CharacterName m_CharacterName;

    [Authored]
    private Vector3 m_WorldPosition;

    [Authored]
    private Vector3 m_WorldEulerAngles;

    /// <summary>For editors.</summary>
    public string Name => m_Name;

    public CharacterName CharacterName => m_CharacterName;

    public Vector3 WorldPosition
    {
        get => m_WorldPosition;
        set => m_WorldPosition = value;
    }

    public Vector3 WorldEulerAngles
    {
        get => m_WorldEulerAngles;
        set => m_WorldEulerAngles = value;
    }

    public string WorldPositionSaveKey => WORLD_POSITION_PREFIX + m_CharacterName;

    public string WorldEulerAnglesSaveKey => WORLD_EULER_ANGLES_PREFIX + m_CharacterName;

    public Hashtable Serialize() => [];

    public void Deserialize(Hashtable table)
    {
    }

    public void UpdateValues(Character character)
    {
    }
}

/// <summary>Where each pup is when nobody plays it.</summary>
public sealed class CharacterWorldStateCollection : DataAsset
{
    /// <summary>Each pup once.</summary>
    [Authored]
    private List<CharacterWorldStateData> m_WorldStateDatas = [];

    public IReadOnlyList<CharacterWorldStateData> WorldStateDatas => m_WorldStateDatas;

    /// <summary>Null for a pup that has no place.</summary>
    public CharacterWorldStateData GetData(CharacterName characterName) => m_WorldStateDatas.Find(data => data.CharacterName == characterName);

    public void UpdateData(Character character)
    {
    }

    public Hashtable Serialize() => [];

    public void Deserialize(Hashtable table)
    {
    }
}
