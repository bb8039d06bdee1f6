using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Culling;
using ZARQ.EditorTools;
using ZARQ.Touches;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Makes a scene object one thing of the town that does something: a pump, a treat, a bench to repair. It puts its states,
/// its controllers and what it hears through together, moves them on and takes them apart; all it does lies in those.
/// </summary>
public class WorldObject : SceneComponent, ICharacterNotification, IDisposable, IValidator
{
    [Authored]
    protected WorldObjectData m_WorldObjectData;

    [Authored]
    protected BoxCollider m_LineOfSightBoxCollider;

    [Authored]
    protected AssetVisual m_AssetVisual;

    [Authored]
    protected WorldObjectTouchReceiver m_TouchReceiver;

    [Authored]
    protected WorldObjectCullingGroup m_CullingGroup;

    [Authored]
    protected WorldObjectZoneDetectionReceiver m_ZoneDetectionReceiver;

    [Authored]
    protected FollowTerrainBehavior m_FollowTerrainBehaviour;

    [Authored]
    protected WorldObjectCollisionHandler m_CollisionHandler;

    [Authored]
    protected WorldObjectContext m_Context;

    [Authored]
    protected List<WorldObjectBaseController> m_Controllers = [];

    [Authored]
    protected float m_ShadowRadius = 1.56f;

    [Authored]
    protected Transform m_ShadowTransform;

    [Authored]
    protected bool _sendEventOnDestroy = true;

    [Authored]
    protected bool m_CreateCharacterLikeShadow;

    public WorldObjectData WorldObjectData => m_WorldObjectData;

    /// <summary>What a pup must see of it to know that nothing is in between.</summary>
    public BoxCollider LineOfSightBoxCollider => m_LineOfSightBoxCollider;

    public AssetVisual AssetVisual => m_AssetVisual;

    public WorldObjectTouchReceiver WorldObjectTouchReceiver => m_TouchReceiver;

    public WorldObjectZoneDetectionReceiver WorldObjectZoneDetectionReceiver => m_ZoneDetectionReceiver;

    public WorldObjectCollisionHandler CollisionHandler => m_CollisionHandler;

    public WorldObjectContext Context => m_Context;

    public List<WorldObjectBaseController> Controllers => m_Controllers;

    public bool IsInitialized => false;

    /// <summary>The place it belongs to; looked up by where it stands until somebody sets it.</summary>
    public Location CurrentLocation
    {
        get => Location.None;
        set { }
    }

    /// <summary>It darkens the ground below it as pups do.</summary>
    public bool CreateCharacterLikeShadow
    {
        get => m_CreateCharacterLikeShadow;
        set { }
    }

    public float ShadowRadius => m_ShadowRadius;

    public Transform ShadowTransform => m_ShadowTransform;

    /// <summary>Sets everything up, once.</summary>
    public void Initialize()
    {
    }

    /// <summary>Offers itself to the service that moves all world objects on; spawners call it right after making one.</summary>
    public void TryInitialize()
    {
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    /// <summary>Takes everything apart, once.</summary>
    public virtual void Dispose()
    {
    }

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    /// <summary>Called by the <see cref="Services.WorldObjectService"/> alone.</summary>
    public void UpdateWorldObject(float deltaTime)
    {
    }

    /// <inheritdoc cref="UpdateWorldObject"/>
    public void LateUpdateWorldObject(float deltaTime)
    {
    }

    /// <summary>Reads what was saved of it.</summary>
    public void LoadInitialState()
    {
    }

    public void RegisterNotificationReceiver(ICharacterNotification receiver)
    {
    }

    public void UnregisterNotificationReceiver(ICharacterNotification receiver)
    {
    }

    /// <summary>The first controller of this type or one derived from it.</summary>
    [AliveOrNull]
    public T GetController<T>() where T : class => null;

    /// <summary>The first behaviour of this type in any state.</summary>
    [AliveOrNull]
    public T GetBehaviour<T>() where T : class => null;

    public List<T> GetBehaviours<T>() where T : class => [];

    /// <summary>The first behaviour of this type that is active in the current state.</summary>
    [AliveOrNull]
    public T GetActiveBehaviour<T>() where T : class => null;

    /// <summary>Null when no state is current.</summary>
    public IReadOnlyList<WorldObjectBehavior> GetActiveBehaviours() => null;

    public void SetToStateWithBehaviour<T>() where T : class
    {
    }

    /// <summary>Ends the current state as if it had finished, so that its next one begins.</summary>
    public void ForceEndCurrentState()
    {
    }

    /// <summary>Back to the first state.</summary>
    public void ForceRestartContext()
    {
    }

    /// <summary>Goes there at once when it already runs, else begins there.</summary>
    public void SetInitialState(WorldObjectState state)
    {
    }

    public void OnNewVisualLoaded(SceneObject asset)
    {
    }

    public void OnVisualUnloading(SceneObject asset)
    {
    }

    public bool IsPointContained(Vector3 point) => false;

    public bool IsVisibleOnScreen(bool allVisible) => false;

    /// <param name="removeDataOverride">A spawned object is kept from now on like one that was placed.</param>
    public void SaveState(bool removeDataOverride = false)
    {
    }

    public bool HasTag(eWorldObjectTag tag) => false;

    public void AddTag(eWorldObjectTag tag)
    {
    }

    public void SetObjectActive(bool active)
    {
    }

    public void SetShadow(bool enable)
    {
    }
}
