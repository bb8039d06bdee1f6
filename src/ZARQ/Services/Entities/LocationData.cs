using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Roded.Extensions;
using ZARQ.NPC;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>All records of one location.</summary>
public sealed class LocationData : ISerializable, IDisposable
{
    private const string LOCATION_ID_KEY = "LocationId";

    /// <summary>Entries of the file whose name contains this are records.</summary>
    private const string ENTITY_DATAS_KEY = "EntityData";

    // The names stand in files and outlive those of the classes.
    private static readonly Dictionary<string, Func<Hashtable, EntityData>> DATA_TYPE_TO_CONSTRUCTOR = new()
    {
        ["ZARQ.Entity.EntityData"] = static table => new EntityData(table),
        ["ZARQ.Entity.NPCMissionEntityData"] = static table => new NPCMissionEntityData(table),
        ["ZARQ.Entity.LockedItemEntityData"] = static table => new LockedItemEntityData(table),
        ["ZARQ.Entity.PickupTargetEntityData"] = static table => new PickupTargetEntityData(table),
        ["ZARQ.Entity.SandboxAreaEntityData"] = static table => new SandboxAreaEntityData(table),
    };

    private readonly List<EntityData> m_AllEntityDatas = [];
    private readonly Dictionary<Type, List<EntityData>> m_EntityDataCollection = [];
    private readonly List<EntityData> m_TempDataList = [];

    public LocationData(Location location) => LocationId = location;

    public LocationData(Hashtable table) => Deserialize(table);

    public Location LocationId { get; private set; }

    public Hashtable Serialize()
    {
        var table = new Hashtable { [LOCATION_ID_KEY] = LocationId.ToString() };
        for (var i = 0; i < m_AllEntityDatas.Count; i++)
        {
            table[ENTITY_DATAS_KEY + i] = m_AllEntityDatas[i].Serialize();
        }
        return table;
    }

    public void Deserialize(Hashtable table)
    {
        Dispose();
        LocationId = table.GetValue(LOCATION_ID_KEY, LocationId);
        foreach (DictionaryEntry entry in table)
        {
            if (entry is { Key: string key, Value: Hashtable record } && key.Contains(ENTITY_DATAS_KEY))
            {
                Read(record);
            }
        }
    }

    public void SetAllEntityDatas(List<EntityData> entityDatas)
    {
        Dispose();
        entityDatas.ForEach(Add);
    }

    /// <summary>The records of exactly this type, or null.</summary>
    public List<EntityData> GetEntityDatas<T>() where T : EntityData => m_EntityDataCollection.GetValueOrDefault(typeof(T));

    public T GetEntityData<T>(string id) where T : EntityData => GetEntityDatas<T>()?.Find(record => record.Id == id) as T;

    /// <summary>The points that fit a resident or a goal; none for <c>NONE</c>. The next call fills the same list.</summary>
    public List<EntityData> GetAllNPCEntityDatas(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType)
        => FindNPCEntityDatas(record => record.DataType == dataType
            && (npcType != eNPCType.NONE && record.NPCType == npcType || missionGoalType != eNPCMissionGoalType.NONE && record.MissionGoalType == missionGoalType));

    /// <summary>One of the fitting points, by chance.</summary>
    public NPCMissionEntityData GetNPCEntityData(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType)
        => GetAllNPCEntityDatas(npcType, missionGoalType, dataType) is { Count: > 0 } found ? (NPCMissionEntityData)found.GetRandom() : null;

    public List<EntityData> GetALLNPCGoalDefaults()
        => FindNPCEntityDatas(static record => record.MissionGoalType != eNPCMissionGoalType.NONE && record.DataType == NPCMissionEntity.eDataType.DEFAULT);

    public void Dispose()
    {
        m_AllEntityDatas.Clear();
        m_EntityDataCollection.Clear();
        m_TempDataList.Clear();
    }

    private void Read(Hashtable record)
    {
        if (!record.TryGetValue(EntityData.TYPE_KEY, out string type))
        {
            return;
        }
        if (DATA_TYPE_TO_CONSTRUCTOR.TryGetValue(type, out var make))
        {
            Add(make(record));
        }
        else
        {
            EngineLog.Warning($"[LocationData] Missing Entity type {type} in DATA_TYPE_TO_CONSTRUCTOR");
        }
    }

    private void Add(EntityData record)
    {
        m_AllEntityDatas.Add(record);
        if (!m_EntityDataCollection.TryGetValue(record.GetType(), out var list))
        {
            m_EntityDataCollection[record.GetType()] = list = [];
        }
        list.Add(record);
    }

    private List<EntityData> FindNPCEntityDatas(Predicate<NPCMissionEntityData> fits)
    {
        m_TempDataList.Clear();
        foreach (var record in GetEntityDatas<NPCMissionEntityData>() ?? [])
        {
            if (fits((NPCMissionEntityData)record))
            {
                m_TempDataList.Add(record);
            }
        }
        return m_TempDataList;
    }
}
