using System;
using System.Collections;
using System.Collections.Generic;
using ZARQ.NPC;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>All records of one location.</summary>
public sealed class LocationData : ISerializable, IDisposable
{
    public LocationData(Location location) => LocationId = location;

    public LocationData(Hashtable table) => Deserialize(table);

    public Location LocationId { get; private set; }

    public Hashtable Serialize() => [];

    public void Deserialize(Hashtable table)
    {
    }

    public void SetAllEntityDatas(List<EntityData> entityDatas)
    {
    }

    /// <summary>Those of exactly this kind, or null.</summary>
    public List<EntityData> GetEntityDatas<T>() where T : EntityData => null;

    public T GetEntityData<T>(string id) where T : EntityData => null;

    /// <summary>Good until the next search for residents' points here.</summary>
    public List<EntityData> GetAllNPCEntityDatas(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType) => [];

    /// <summary>One of those that fit, by chance.</summary>
    public NPCMissionEntityData GetNPCEntityData(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType) => null;

    public List<EntityData> GetALLNPCGoalDefaults() => [];

    public void Dispose()
    {
    }
}
