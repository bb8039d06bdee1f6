using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Services;

/// <summary>Knows every world object that is there, moves them on, and finds them by their tags.</summary>
public class WorldObjectService : SerializedService
{
    private const string SHADOWS_GLOBAL = "_CharacterPositions";
    private const int MAX_SHADOWS = 5;

    /// <summary>World objects that belong to the scene itself. They can't be found by their tags.</summary>
    [Authored]
    protected List<WorldObject> m_CachedWorldObjects = [];

    private readonly HashSet<WorldObject> m_WorldObjects = [];
    private readonly List<IMissionRole> m_MissionRoles = [];
    private readonly List<LockBadgeController> m_LockedItems = [];
    private readonly Dictionary<string, List<WorldObject>> m_TaggedWorldObjects = [];

    // The others have nothing to do in a frame, however many they are.
    private readonly List<Turn> m_ToUpdate = [];
    private readonly List<Turn> m_ToLateUpdate = [];

    // Objects that come or go while all have their turn wait here until the end of the frame.
    private readonly List<WorldObject> m_ToInitialize = [];
    private readonly List<WorldObject> m_ToRemove = [];
    private bool m_HasInitialized;
    private bool m_IsUpdating;
    private bool m_IsCleaningUp;
    private Action<WorldObjectService> m_OnStatusUpdated;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.WorldObject;

    public event Action<WorldObjectService> OnStatusUpdated { add => Handlers.AddOnce(ref m_OnStatusUpdated, value); remove => m_OnStatusUpdated -= value; }

    public IReadOnlyCollection<WorldObject> WorldObjects => m_WorldObjects;

    /// <summary>The objects that darken the ground below them in the same way as pups.</summary>
    public List<WorldObject> CharacterLikeShadowWOs { get; } = [];

    public bool ShowPickupObjects { get; private set; } = true;

    [AliveOrNull]
    public static WorldObject GetFirstWorldObjectWithTag(eWorldObjectTag tag) => Locator.Get<WorldObjectService>()?.GetWorldObjectWithTag(tag);

    public override void Initialize()
    {
        base.Initialize();
        m_WorldObjects.UnionWith(m_CachedWorldObjects.Where(static worldObject => Alive(worldObject)));
        m_HasInitialized = true;
        // Setting one up may bring others.
        foreach (var worldObject in m_WorldObjects.ToArray())
        {
            worldObject.Initialize();
        }
    }

    public override void UpdateService(float deltaTime)
    {
        m_IsUpdating = true;
        GiveTurns(m_ToUpdate, deltaTime, isLate: false);
        FinishTurns();
    }

    public override void LateUpdateService(float deltaTime)
    {
        m_IsUpdating = true;
        GiveTurns(m_ToLateUpdate, deltaTime, isLate: true);
        WriteShadows();
        FinishTurns();
    }

    public override void Dispose()
    {
        m_IsCleaningUp = true;
        foreach (var worldObject in m_WorldObjects.ToArray())
        {
            Guard.Run(worldObject, static one => one.Dispose());
        }
        m_WorldObjects.Clear();
        CharacterLikeShadowWOs.Clear();
        m_MissionRoles.Clear();
        m_LockedItems.Clear();
        m_TaggedWorldObjects.Clear();
        m_ToUpdate.Clear();
        m_ToLateUpdate.Clear();
        m_ToInitialize.Clear();
        m_ToRemove.Clear();
        m_OnStatusUpdated = null;
        (m_IsUpdating, m_IsCleaningUp) = (false, false);
        base.Dispose();
    }

    public void RegisterWorldObject(WorldObject worldObject)
    {
        if (m_IsUpdating)
        {
            m_ToInitialize.Add(worldObject);
            return;
        }
        if (!Alive(worldObject))
        {
            return;
        }
        if (m_WorldObjects.Add(worldObject))
        {
            if (GetBadgeWithItem(worldObject) is { } badge)
            {
                m_LockedItems.Add(badge);
            }
            if (m_HasInitialized)
            {
                worldObject.Initialize();
            }
            AddToTaggedWorldObjects(worldObject);
        }
        foreach (var role in worldObject.Controllers.OfType<IMissionRole>())
        {
            AddOnce(m_MissionRoles, role);
        }
    }

    public void UnregisterWorldObject(WorldObject worldObject)
    {
        if (m_IsCleaningUp)
        {
            return;
        }
        if (m_IsUpdating)
        {
            m_ToRemove.Add(worldObject);
            return;
        }
        m_LockedItems.Remove(worldObject.GetController<LockBadgeController>());
        m_WorldObjects.Remove(worldObject);
        m_MissionRoles.RemoveAll(role => worldObject.Controllers.Contains(role as WorldObjectBaseController));
        CharacterLikeShadowWOs.Remove(worldObject);
        RemoveFromTaggedWorldObjects(worldObject);
    }

    public void AddToTaggedWorldObjects(WorldObject worldObject)
    {
        foreach (var tag in GetValidTags(worldObject))
        {
            AddWorldObjectWithTag(worldObject, tag);
        }
    }

    public void RemoveFromTaggedWorldObjects(WorldObject worldObject)
    {
        foreach (var tag in GetValidTags(worldObject))
        {
            RemoveWorldObjectWithTag(worldObject, tag);
        }
    }

    public void AddWorldObjectWithTag(WorldObject worldObject, string tag)
    {
        if (!m_TaggedWorldObjects.TryGetValue(tag, out var tagged))
        {
            m_TaggedWorldObjects[tag] = tagged = [];
        }
        AddOnce(tagged, worldObject);
    }

    public void RemoveWorldObjectWithTag(WorldObject worldObject, string tag) => m_TaggedWorldObjects.GetValueOrDefault(tag)?.Remove(worldObject);

    public bool HaveValidTags(WorldObject worldObject) => Alive(worldObject) && GetValidTags(worldObject).Any();

    /// <summary>The service's own list, which changes as objects come and go.</summary>
    public List<WorldObject> GetWorldObjectsWithTag(eWorldObjectTag tag) => m_TaggedWorldObjects.GetValueOrDefault(tag.Value) ?? [];

    [AliveOrNull]
    public WorldObject GetWorldObjectWithTag(eWorldObjectTag tag) => GetWorldObjectsWithTag(tag).FirstOrDefault();

    /// <summary>The badge of the thing with this id.</summary>
    [AliveOrNull]
    public LockBadgeController GetLockedItem(string id) => m_LockedItems.Find(badge => badge.Id == id);

    /// <summary>Checks all locked items again, except for the one that is being unlocked.</summary>
    public void RefreshLockedItemStatus(string currentEntityID)
    {
        foreach (var badge in m_LockedItems.Where(badge => badge.Id != currentEntityID).ToArray())
        {
            badge.RefreshLockedStatus(setToUnlocked: true);
        }
    }

    /// <summary>The first that is of this kind and fits.</summary>
    [AliveOrNull]
    internal T FindMissionRole<T>(Predicate<T> fits) where T : class, IMissionRole => m_MissionRoles.Find(role => role is T found && fits(found)) as T;

    public void SetShowPickupObjects(bool show)
    {
        ShowPickupObjects = show;
        Guard.Raise(m_OnStatusUpdated, this);
    }

    /// <summary>Adds an object that needs updates in each frame.</summary>
    internal void List(WorldObject worldObject)
    {
        if (worldObject.NeedsUpdate && !worldObject.IsListed)
        {
            worldObject.IsListed = true;
            m_ToUpdate.Add(new Turn(worldObject, 0));
        }
        if (worldObject.NeedsLateUpdate && !worldObject.IsLateListed)
        {
            worldObject.IsLateListed = true;
            m_ToLateUpdate.Add(new Turn(worldObject, 0));
        }
    }

    private static LockBadgeController GetBadgeWithItem(WorldObject worldObject)
        => worldObject.GetController<LockBadgeController>() is { HasItem: true } badge ? badge : null;

    private static IEnumerable<string> GetValidTags(WorldObject worldObject)
        => worldObject.WorldObjectData?.WorldObjectTags.Where(static tag => tag != eWorldObjectTag.NONE.Value) ?? [];

    private static void AddOnce<T>(List<T> list, T item) where T : class
    {
        if (Alive(item) && !list.Contains(item))
        {
            list.Add(item);
        }
    }

    // Removes objects that need no more updates on the way. Others may be added at the end meanwhile.
    private static void GiveTurns(List<Turn> turns, float deltaTime, bool isLate)
    {
        var kept = 0;
        for (var i = 0; i < turns.Count; i++)
        {
            var turn = turns[i];
            if (!Remoteness.IsTimeFor(turn.Time))
            {
                // Far away, and not even looked at.
                turns[kept++] = turn;
                continue;
            }
            var worldObject = turn.WorldObject;
            if (!Alive(worldObject) || !(isLate ? worldObject.NeedsLateUpdate : worldObject.NeedsUpdate))
            {
                if (isLate)
                {
                    worldObject.IsLateListed = false;
                }
                else
                {
                    worldObject.IsListed = false;
                }
                continue;
            }
            if (isLate)
            {
                Guard.Run(worldObject, deltaTime, static (one, delta) => one.LateUpdateWorldObject(delta));
            }
            else
            {
                Guard.Run(worldObject, deltaTime, static (one, delta) => one.UpdateWorldObject(delta));
            }
            turns[kept++] = new Turn(worldObject, isLate ? worldObject.NextLateTurn : worldObject.NextTurn);
        }
        turns.RemoveRange(kept, turns.Count - kept);
    }

    private void FinishTurns()
    {
        m_IsUpdating = false;
        for (var i = 0; i < m_ToInitialize.Count; i++)
        {
            RegisterWorldObject(m_ToInitialize[i]);
        }
        m_ToInitialize.Clear();
        for (var i = 0; i < m_ToRemove.Count; i++)
        {
            UnregisterWorldObject(m_ToRemove[i]);
        }
        m_ToRemove.Clear();
    }

    private readonly record struct Turn(WorldObject WorldObject, double Time);

    // The pups' shadows are there already, the nearest first: the last of them give way.
    private void WriteShadows()
    {
        if (CharacterLikeShadowWOs.Count == 0)
        {
            return;
        }
        var shadows = Shader.GetGlobalList(SHADOWS_GLOBAL).SkipLast(CharacterLikeShadowWOs.Count).ToList();
        foreach (var worldObject in CharacterLikeShadowWOs)
        {
            if (worldObject.CreateCharacterLikeShadow && worldObject.ShadowTransform is { } place)
            {
                shadows.Add(new Vector4(place.Position, worldObject.ShadowRadius));
            }
        }
        while (shadows.Count < MAX_SHADOWS)
        {
            shadows.Add(Vector4.Zero);
        }
        Shader.SetGlobal(SHADOWS_GLOBAL, [.. shadows.Take(MAX_SHADOWS)]);
    }
}
