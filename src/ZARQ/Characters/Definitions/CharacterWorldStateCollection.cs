using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The place of one pup while it isn't played.</summary>
[Serializable]
public sealed class CharacterWorldStateData : ISerializable
{
    public const string WORLD_POSITION_PREFIX = "WorldPosition";
    public const string WORLD_EULER_ANGLES_PREFIX = "WorldEulerAngles";

    [Authored]
    private CharacterName m_CharacterName;

    [Authored]
    private Vector3 m_WorldPosition;

    [Authored]
    private Vector3 m_WorldEulerAngles;

    private readonly Hashtable saveData = [];
    private List<float> m_WorldPositionFloats = [];
    private List<float> m_WorldEulerAngleFloats = [];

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

    public string WorldPositionSaveKey => WORLD_POSITION_PREFIX + m_CharacterName.GetSavedName();

    public string WorldEulerAnglesSaveKey => WORLD_EULER_ANGLES_PREFIX + m_CharacterName.GetSavedName();

    public Hashtable Serialize()
    {
        saveData.Clear();
        saveData[WorldPositionSaveKey] = Write(m_WorldPosition, m_WorldPositionFloats);
        saveData[WorldEulerAnglesSaveKey] = Write(m_WorldEulerAngles, m_WorldEulerAngleFloats);
        return saveData;
    }

    /// <summary>Entries that are missing or invalid leave the old values.</summary>
    public void Deserialize(Hashtable table)
    {
        m_WorldPosition = Read(table[WorldPositionSaveKey], ref m_WorldPositionFloats) ?? m_WorldPosition;
        m_WorldEulerAngles = Read(table[WorldEulerAnglesSaveKey], ref m_WorldEulerAngleFloats) ?? m_WorldEulerAngles;
    }

    public void UpdateValues(Character character)
    {
        if (character.CharacterName == m_CharacterName)
        {
            (m_WorldPosition, m_WorldEulerAngles) = (character.Transform.Position, character.Transform.Euler);
        }
    }

    private static List<float> Write(Vector3 value, List<float> floats)
    {
        floats.Clear();
        floats.Add(value.X);
        floats.Add(value.Y);
        floats.Add(value.Z);
        return floats;
    }

    private static Vector3? Read(object value, ref List<float> floats)
    {
        if (value is not List<float> { Count: >= 3 } read || !float.IsFinite(read[0] + read[1] + read[2]))
        {
            return null;
        }
        floats = read;
        return new Vector3(read[0], read[1], read[2]);
    }
}

/// <summary>The places of all pups while they aren't played.</summary>
public sealed class CharacterWorldStateCollection : DataAsset, ISerializable
{
    /// <summary>One entry for each pup.</summary>
    [Authored]
    private List<CharacterWorldStateData> m_WorldStateDatas = [];

    private readonly Hashtable m_SaveData = [];

    /// <summary>Null for a pup that has no place.</summary>
    public CharacterWorldStateData GetData(CharacterName characterName)
    {
        foreach (var data in m_WorldStateDatas)
        {
            if (data.CharacterName == characterName)
            {
                return data;
            }
        }
        return null;
    }

    public void UpdateData(Character character) => GetData(character.CharacterName)?.UpdateValues(character);

    public Hashtable Serialize()
    {
        m_SaveData.Clear();
        foreach (var data in m_WorldStateDatas)
        {
            foreach (DictionaryEntry entry in data.Serialize())
            {
                // If a pup has two entries, the first one counts.
                if (!m_SaveData.ContainsKey(entry.Key))
                {
                    m_SaveData.Add(entry.Key, entry.Value);
                }
            }
        }
        return m_SaveData;
    }

    public void Deserialize(Hashtable table) => m_WorldStateDatas.ForEach(data => data.Deserialize(table));
}
