using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.WorldObjects;

namespace ZARQ.Services;

/// <summary>Knows every world object that is there, moves them on, and finds them by their tags.</summary>
public class WorldObjectService : SerializedService
{
    [Authored]
    protected List<WorldObject> m_CachedWorldObjects = [];

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.WorldObject;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.WorldObject;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.WorldObject;

    public event Action<WorldObjectService> OnStatusUpdated
    {
        add { }
        remove { }
    }

    public IReadOnlyCollection<WorldObject> WorldObjects => [];

    /// <summary>Those that darken the ground below them as pups do.</summary>
    public List<WorldObject> CharacterLikeShadowWOs => [];

    public bool ShowPickupObjects => true;

    [AliveOrNull]
    public static WorldObject GetFirstWorldObjectWithTag(eWorldObjectTag tag) => null;

    public void RegisterWorldObject(WorldObject worldObject)
    {
    }

    public void UnregisterWorldObject(WorldObject worldObject)
    {
    }

    public void AddToTaggedWorldObjects(WorldObject worldObject)
    {
    }

    public void RemoveFromTaggedWorldObjects(WorldObject worldObject)
    {
    }

    public void AddWorldObjectWithTag(WorldObject worldObject, string tag)
    {
    }

    public void RemoveWorldObjectWithTag(WorldObject worldObject, string tag)
    {
    }

    public bool HaveValidTags(WorldObject worldObject) => false;

    /// <summary>The service's own list, which changes as objects come and go.</summary>
    public List<WorldObject> GetWorldObjectsWithTag(eWorldObjectTag tag) => [];

    [AliveOrNull]
    public WorldObject GetWorldObjectWithTag(eWorldObjectTag tag) => null;

    /// <summary>The badge of the thing with this id.</summary>
    [AliveOrNull]
    public LockBadgeController GetLockedItem(string id) => null;

    /// <summary>Looks again at what is locked, but for the thing that is being unlocked.</summary>
    public void RefreshLockedItemStatus(string currentEntityID)
    {
    }

    [AliveOrNull]
    public NPCController GetNPC(eNPCType npcType) => null;

    [AliveOrNull]
    public NPCMissionGoalController GetNPCMissionGoal(eNPCMissionGoalType missionGoalType) => null;

    public void SetShowPickupObjects(bool show)
    {
    }

    /// <summary>For editors.</summary>
    public void GatherAllWorldObjectsInScene()
    {
    }
}
