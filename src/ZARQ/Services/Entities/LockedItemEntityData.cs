using System.Collections;
using Engine.Numbers;
using Roded.Extensions;
using ZARQ.Characters;

namespace ZARQ.Entity;

/// <summary>The places of pup and camera while a new item is revealed.</summary>
public sealed class LockedItemEntityData : EntityData
{
    private const string CHARACTER_SPAWN_POSITION_KEY = "ChPos";
    private const string CHARACTER_SPAWN_EULER_KEY = "ChEul";
    private const string VIRTUAL_CAMERA_POSITION_KEY = "VCPos";
    private const string VIRTUAL_CAMERA_LOOK_AT_POSITION_KEY = "VCLAPos";
    private const string END_PAYOFF_DELAY_KEY = "EndPayoffDelay";

    private Vector3 m_CharacterSpawnPosition;
    private Vector3 m_CharacterSpawnEuler;
    private Vector3 m_VirtualCameraPosition;
    private Vector3 m_VirtualCameraLookAtPosition;
    private float m_EndPayoffDelay;

    public LockedItemEntityData(
        string id, Vector3 worldPosition, Vector3 eulerAngles, Vector3 characterSpawnPosition, Vector3 characterSpawnEuler,
        Vector3 virtualCameraPosition, Vector3 virtualCameraLookAtPosition, float endPayoffDelay)
        : base(id, worldPosition, eulerAngles)
    {
        (m_CharacterSpawnPosition, m_CharacterSpawnEuler) = (characterSpawnPosition, characterSpawnEuler);
        (m_VirtualCameraPosition, m_VirtualCameraLookAtPosition) = (virtualCameraPosition, virtualCameraLookAtPosition);
        m_EndPayoffDelay = endPayoffDelay;
    }

    public LockedItemEntityData(Hashtable table) : base(table)
    {
    }

    /// <summary>Set by the code that reveals the item; not saved.</summary>
    public CharacterName LockedByCharacter { get; set; }

    public Vector3 CharacterSpawnPosition => m_CharacterSpawnPosition;

    public Vector3 CharacterSpawnEuler => m_CharacterSpawnEuler;

    public Vector3 VirtualCameraPosition => m_VirtualCameraPosition;

    public Vector3 VirtualCameraLookAtPosition => m_VirtualCameraLookAtPosition;

    /// <summary>In seconds.</summary>
    public float EndPayoffDelay => m_EndPayoffDelay;

    public override Hashtable Serialize()
    {
        var table = base.Serialize();
        WriteVector(table, m_CharacterSpawnPosition, CHARACTER_SPAWN_POSITION_KEY);
        WriteVector(table, m_CharacterSpawnEuler, CHARACTER_SPAWN_EULER_KEY);
        WriteVector(table, m_VirtualCameraPosition, VIRTUAL_CAMERA_POSITION_KEY);
        WriteVector(table, m_VirtualCameraLookAtPosition, VIRTUAL_CAMERA_LOOK_AT_POSITION_KEY);
        table[END_PAYOFF_DELAY_KEY] = m_EndPayoffDelay;
        return table;
    }

    public override void Deserialize(Hashtable table)
    {
        base.Deserialize(table);
        m_CharacterSpawnPosition = ReadVector(table, CHARACTER_SPAWN_POSITION_KEY);
        m_CharacterSpawnEuler = ReadVector(table, CHARACTER_SPAWN_EULER_KEY);
        m_VirtualCameraPosition = ReadVector(table, VIRTUAL_CAMERA_POSITION_KEY);
        m_VirtualCameraLookAtPosition = ReadVector(table, VIRTUAL_CAMERA_LOOK_AT_POSITION_KEY);
        m_EndPayoffDelay = table.GetValue(END_PAYOFF_DELAY_KEY, 0f);
    }
}
