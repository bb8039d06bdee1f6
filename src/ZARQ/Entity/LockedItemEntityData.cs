using System.Collections;
using Engine.Numbers;
using ZARQ.Characters;

namespace ZARQ.Entity;

/// <summary>Where pup and camera stand while something new opens.</summary>
public sealed class LockedItemEntityData : EntityData
{
    private Vector3 m_CharacterSpawnPosition;
    private Vector3 m_CharacterSpawnEuler;
    private Vector3 m_VirtualCameraPosition;
    private Vector3 m_VirtualCameraLookAtPosition;
    private float m_EndPayoffDelay;

    public LockedItemEntityData(string id, Vector3 worldPosition, Vector3 eulerAngles, Vector3 characterSpawnPosition, Vector3 characterSpawnEuler, Vector3 virtualCameraPosition, Vector3 virtualCameraLookAtPosition, float endPayoffDelay)
        : base(id, worldPosition, eulerAngles)
    {
        (m_CharacterSpawnPosition, m_CharacterSpawnEuler) = (characterSpawnPosition, characterSpawnEuler);
        (m_VirtualCameraPosition, m_VirtualCameraLookAtPosition) = (virtualCameraPosition, virtualCameraLookAtPosition);
        m_EndPayoffDelay = endPayoffDelay;
    }

    public LockedItemEntityData(Hashtable table) : base(table)
    {
    }

    /// <summary>Set by whoever opens it; in no file.</summary>
    public CharacterName LockedByCharacter { get; set; }

    public Vector3 CharacterSpawnPosition => m_CharacterSpawnPosition;

    public Vector3 CharacterSpawnEuler => m_CharacterSpawnEuler;

    public Vector3 VirtualCameraPosition => m_VirtualCameraPosition;

    public Vector3 VirtualCameraLookAtPosition => m_VirtualCameraLookAtPosition;

    /// <summary>In seconds.</summary>
    public float EndPayoffDelay => m_EndPayoffDelay;
}
