using System.Collections.Generic;
using ZARQ.Entity;
using ZARQ.NPC;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>
/// Knows the points of all locations, loaded or not. <see cref="Location.None"/> searches everywhere; lists are good
/// until the next search.
/// </summary>
public class LocationService : IService
{
    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Location;

    public eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Location;

    public eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Location;

    public bool IsHandlingPauseManager => true;

    public LocationData GetLocationData(Location location) => null;

    public T GetEntity<T>(string id) where T : EntityData => GetEntity<T>(id, Location.None);

    public T GetEntity<T>(string id, Location location) where T : EntityData => null;

    /// <summary>The same; throws at a record that is something else.</summary>
    public T GetEntityDataOfType<T>(string id, Location location) where T : EntityData => null;

    public List<object> GetAllEntityDatasOfType<T>(Location location) where T : EntityData => [];

    /// <summary>By chance, of the first location that has any.</summary>
    public NPCMissionEntityData GetNPCEntityData(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, Location location) => null;

    public List<EntityData> GetAllNPCEntityDatas(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, Location location) => [];

    public List<EntityData> GetALLNPCGoalDefaults(Location location) => [];

    public Location GetLocationTypeOfEntity<T>(string id) where T : EntityData => Location.None;

    public void Initialize()
    {
    }

    public void UpdateService(float deltaTime)
    {
    }

    public void LateUpdateService(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}
