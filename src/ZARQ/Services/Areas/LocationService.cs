using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Json;
using ZARQ.Entity;
using ZARQ.NPC;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>
/// Knows the points of all locations, loaded or not. <see cref="Location.None"/> searches everywhere; lists are good
/// until the next search.
/// </summary>
public class LocationService : IService
{
    public const string FILE_LOAD_PATH = "Configs/LocationDatas/";

    // Every search goes through them in this order.
    private readonly SortedList<Location, LocationData> m_LocationDatas = [];
    private readonly List<object> m_SearchList = new(50);
    private readonly List<EntityData> m_TempList = [];

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Location;

    public LocationData GetLocationData(Location location) => m_LocationDatas.GetValueOrDefault(location);

    public T GetEntity<T>(string id) where T : EntityData => GetEntity<T>(id, Location.None);

    public T GetEntity<T>(string id, Location location) where T : EntityData
    {
        foreach (var data in In(location))
        {
            if (data.GetEntityData<T>(id) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>The same; throws at a record that is something else.</summary>
    public T GetEntityDataOfType<T>(string id, Location location) where T : EntityData
    {
        foreach (var record in GetAllEntityDatasOfType<T>(location))
        {
            if (QXVUtilities.ConvertTo<T>(record) is var found && found.Id == id)
            {
                return found;
            }
        }
        return null;
    }

    public List<object> GetAllEntityDatasOfType<T>(Location location) where T : EntityData
    {
        m_SearchList.Clear();
        foreach (var data in In(location))
        {
            m_SearchList.AddRange(data.GetEntityDatas<T>() ?? []);
        }
        return m_SearchList;
    }

    /// <summary>One of the fitting points, by chance, from the first location that has any.</summary>
    public NPCMissionEntityData GetNPCEntityData(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, Location location)
    {
        foreach (var data in In(location))
        {
            if (data.GetNPCEntityData(npcType, missionGoalType, dataType) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    public List<EntityData> GetAllNPCEntityDatas(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, Location location)
    {
        m_TempList.Clear();
        foreach (var data in In(location))
        {
            m_TempList.AddRange(data.GetAllNPCEntityDatas(npcType, missionGoalType, dataType));
        }
        return m_TempList;
    }

    public List<EntityData> GetALLNPCGoalDefaults(Location location)
    {
        m_TempList.Clear();
        foreach (var data in In(location))
        {
            m_TempList.AddRange(data.GetALLNPCGoalDefaults());
        }
        return m_TempList;
    }

    public Location GetLocationTypeOfEntity<T>(string id) where T : EntityData
    {
        foreach (var data in m_LocationDatas.Values)
        {
            if (data.GetEntityData<T>(id) is not null)
            {
                return data.LocationId;
            }
        }
        return Location.None;
    }

    public void Initialize()
    {
        m_LocationDatas.Clear();
        var file = DataAsset.Create<JsonFile>();
        foreach (var location in GameConstants.AllLocations)
        {
            file.Initialize(FILE_LOAD_PATH + location);
            foreach (DictionaryEntry entry in file.Values)
            {
                if (entry.Value is Hashtable table)
                {
                    var data = new LocationData(table);
                    m_LocationDatas[data.LocationId] = data;
                }
            }
            file.Values.Clear();
        }
        Destroy(file);
    }

    public void Dispose()
    {
        foreach (var data in m_LocationDatas.Values)
        {
            data.Dispose();
        }
        m_LocationDatas.Clear();
        m_SearchList.Clear();
        m_TempList.Clear();
    }

    private IEnumerable<LocationData> In(Location location)
        => location == Location.None ? m_LocationDatas.Values : GetLocationData(location) is { } data ? [data] : [];
}
