using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Content;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Flow;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Culling;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.Touches;
using ZARQ.Utilities;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Makes a scene object an active thing of the town: a pump, a treat, a bench to repair. It initializes, updates and
/// disposes the object's states, controllers and receivers, which do all the work.
/// </summary>
[OnePerObject]
public class WorldObject : SceneComponent, ICharacterNotification, IDisposable, IValidator, IContentHooks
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

    // The controllers whose class does something in a frame.
    private readonly List<WorldObjectBaseController> m_UpdatedControllers = [];

    private readonly List<ICharacterNotification> m_CharacterNotificationReceivers = [];
    private Remoteness m_Remoteness;
    private Remoteness m_LateRemoteness;
    private Location m_CurrentLocation;
    private bool m_HasInitialized;
    private bool m_HasDisposed;
    private bool m_HasStarted;
    private bool m_IsEnable = true;

    [AliveOrNull]
    public WorldObjectData WorldObjectData => m_WorldObjectData;

    /// <summary>A pup sees the object if it sees this collider.</summary>
    [AliveOrNull]
    public BoxCollider LineOfSightBoxCollider => m_LineOfSightBoxCollider;

    [AliveOrNull]
    public AssetVisual AssetVisual => m_AssetVisual;

    [AliveOrNull]
    public WorldObjectTouchReceiver WorldObjectTouchReceiver => m_TouchReceiver;

    [AliveOrNull]
    public WorldObjectZoneDetectionReceiver WorldObjectZoneDetectionReceiver => m_ZoneDetectionReceiver;

    [AliveOrNull]
    public WorldObjectCollisionHandler CollisionHandler => m_CollisionHandler;

    [AliveOrNull]
    public WorldObjectContext Context => m_Context;

    public List<WorldObjectBaseController> Controllers => m_Controllers;

    public bool IsInitialized => m_HasInitialized;

    /// <summary>The place it belongs to; looked up by where it stands until somebody sets it.</summary>
    public Location CurrentLocation
    {
        get
        {
            if (m_CurrentLocation == Location.None && Locator.Get<SandboxAreaService>() is { } areas)
            {
                m_CurrentLocation = areas.GetLocation(Transform.Position);
            }
            return m_CurrentLocation;
        }
        set => m_CurrentLocation = value;
    }

    /// <summary>The object darkens the ground below it in the same way as pups.</summary>
    public bool CreateCharacterLikeShadow
    {
        get => m_CreateCharacterLikeShadow;
        set
        {
            m_CreateCharacterLikeShadow = value;
            if (Locator.Get<WorldObjectService>() is { } service)
            {
                service.CharacterLikeShadowWOs.Remove(this);
                if (value)
                {
                    service.CharacterLikeShadowWOs.Add(this);
                }
            }
        }
    }

    public float ShadowRadius => m_ShadowRadius;

    [AliveOrNull]
    public Transform ShadowTransform => m_ShadowTransform;

    /// <summary>The object belongs to an area that initializes its objects one after the other.</summary>
    internal bool WaitsForArea { get; set; }

    /// <summary>Its place in the list of those that have a turn in each frame; the list's owner keeps it.</summary>
    internal bool IsListed { get; set; }

    internal bool IsLateListed { get; set; }

    /// <summary>A part of the object needs an update in each frame.</summary>
    internal bool NeedsUpdate { get; private set; }

    internal bool NeedsLateUpdate { get; private set; }

    /// <summary>Content need not name its parts: they are those on the object and below it, as far as no other world object begins.</summary>
    public void AfterRead()
    {
        var takesControllers = m_Controllers.Count == 0;
        foreach (var part in FindParts<SceneComponent>(SceneObject))
        {
            switch (part)
            {
                case WorldObjectBaseController controller when takesControllers:
                    m_Controllers.Add(controller);
                    break;
                case WorldObjectData data:
                    m_WorldObjectData = IfAlive(m_WorldObjectData) ?? data;
                    break;
                case WorldObjectContext context:
                    m_Context = IfAlive(m_Context) ?? context;
                    break;
                case WorldObjectTouchReceiver receiver:
                    m_TouchReceiver = IfAlive(m_TouchReceiver) ?? receiver;
                    break;
                case WorldObjectZoneDetectionReceiver zone:
                    m_ZoneDetectionReceiver = IfAlive(m_ZoneDetectionReceiver) ?? zone;
                    break;
                case WorldObjectCollisionHandler handler:
                    m_CollisionHandler = IfAlive(m_CollisionHandler) ?? handler;
                    break;
                case WorldObjectCullingGroup group:
                    m_CullingGroup = IfAlive(m_CullingGroup) ?? group;
                    break;
                case FollowTerrainBehavior follower:
                    m_FollowTerrainBehaviour = IfAlive(m_FollowTerrainBehaviour) ?? follower;
                    break;
                case AssetVisual visual:
                    m_AssetVisual = IfAlive(m_AssetVisual) ?? visual;
                    break;
            }
        }
    }

    /// <summary>The parts of a world object, without those of other world objects below it.</summary>
    public static List<T> FindParts<T>(SceneObject top) where T : class
    {
        var parts = new List<T>();
        AddParts(top, parts);
        return parts;
    }

    private static void AddParts<T>(SceneObject top, List<T> parts) where T : class
    {
        for (var i = 0; i < top.Components.Count; i++)
        {
            if (top.Components[i] is T part)
            {
                parts.Add(part);
            }
        }
        for (var i = 0; i < top.Transform.ChildCount; i++)
        {
            var child = top.Transform.GetChild(i).SceneObject;
            if (child.GetComponent<WorldObject>() is null)
            {
                AddParts(child, parts);
            }
        }
    }

    /// <summary>Sets everything up, once.</summary>
    public void Initialize()
    {
        if (m_HasInitialized || m_HasDisposed)
        {
            return;
        }
        m_HasInitialized = true;
        m_IsEnable = SceneObject.ActiveSelf;
        if (SceneObject.StableId != "" && GetController<WorldObjectSaveLoadController>() is null)
        {
            // An object with an id in the content has a state to save.
            m_Controllers.Add(WorldObjectSaveLoadController.AddTo(SceneObject));
        }
        SetUp(m_WorldObjectData, static (data, self) => data.Initialize(self));
        if (!Alive(m_TouchReceiver) && Alive(m_Context) && Alive(m_Context.GetBehaviour<WorldObjectTouchableBehavior>()))
        {
            // A thing with a behaviour for touches needs a receiver for them.
            m_TouchReceiver = SceneObject.AddComponent<WorldObjectTouchReceiver>();
        }
        // The receiver only remembers the context, which isn't initialized yet.
        SetUp(m_TouchReceiver, static (touches, self) => touches.Initialize(self.m_Context));
        if (!Alive(m_CullingGroup) && Alive(m_Context) && (GetController<BaseHintPopupController>() is not null || Alive(m_Context.GetBehaviour<GlintHintBehaviour>()) || Alive(m_Context.GetBehaviour<CompassTargetBehaviour>())))
        {
            // A culling group tells when the object is in the picture, which glints and hint popups need.
            m_CullingGroup = WorldObjectCullingGroup.AddTo(SceneObject, IfAlive(m_TouchReceiver)?.TouchedBounds);
        }
        SetUp(m_CullingGroup, static (group, self) => group.Initialize(self.m_Context));
        SetUp(m_ZoneDetectionReceiver, static (zone, self) => zone.Initialize(self.m_Context));
        SetUp(m_CollisionHandler, static (handler, self) => handler.Initialize(self.m_Context));
        SetUp(m_FollowTerrainBehaviour, static (follower, _) => follower.Initialize());
        m_Controllers.RemoveAll(static controller => !Alive(controller));
        for (var i = 0; i < m_Controllers.Count; i++)
        {
            SetUp(m_Controllers[i], static (controller, self) => controller.Initialize(self));
        }
        m_UpdatedControllers.AddRange(m_Controllers.FindAll(static controller => (controller.HasCountdowns || TickHooks.Has(controller, nameof(controller.UpdateController))) && controller.NeedsUpdates));
        SetUp(m_Context, static (context, self) => context.Initialize(self.GetInitializationParameters()));
        Guard.Run(this, static self => self.LoadInitialState());
        SetUp(m_Context, static (context, _) => context.StartContext());
        RefreshTicking();
    }

    /// <summary>Offers itself to the service that moves all world objects on; spawners call it right after making one.</summary>
    public void TryInitialize()
    {
        if (m_HasInitialized || m_HasDisposed)
        {
            return;
        }
        m_CreateCharacterLikeShadow = false;
        Locator.Get<WorldObjectService>()?.RegisterWorldObject(this);
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
        // A copy of the list, as some receivers remove themselves.
        foreach (var receiver in m_CharacterNotificationReceivers.ToArray())
        {
            if (Alive(receiver))
            {
                Guard.Run(receiver, newCharacter, static (one, character) => one.OnCurrentCharacterChanged(character));
            }
        }
    }

    /// <summary>Takes everything apart, once.</summary>
    public virtual void Dispose()
    {
        if (m_HasDisposed)
        {
            return;
        }
        if (_sendEventOnDestroy)
        {
            WorldObjectDestructionGameEvent.SendEvent(this);
        }
        (m_HasInitialized, m_HasDisposed) = (false, true);
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        Locator.Get<WorldObjectService>()?.UnregisterWorldObject(this);
        // Parts that are destroyed along with it may still listen to somebody.
        TearDown(m_Context);
        TearDown(m_TouchReceiver);
        TearDown(m_CullingGroup);
        TearDown(m_CollisionHandler);
        foreach (var controller in m_Controllers.ToArray())
        {
            TearDown(controller);
        }
        TearDown(m_ZoneDetectionReceiver);
        TearDown(m_WorldObjectData);
        m_CharacterNotificationReceivers.Clear();
        (NeedsUpdate, NeedsLateUpdate) = (false, false);
    }

    /// <summary>Before that time, far away, it has no turn in <see cref="UpdateWorldObject"/>.</summary>
    internal double NextTurn => m_Remoteness.NextTurn;

    /// <summary>The same for <see cref="LateUpdateWorldObject"/>.</summary>
    internal double NextLateTurn => m_LateRemoteness.NextTurn;

    /// <summary>Called by the <see cref="WorldObjectService"/> alone.</summary>
    public void UpdateWorldObject(float deltaTime)
    {
        if (!m_IsEnable || m_HasDisposed || !m_Remoteness.HasTurn(this, ref deltaTime))
        {
            return;
        }
        IfAlive(m_Context)?.UpdateContext(deltaTime);
        for (var i = 0; i < m_UpdatedControllers.Count; i++)
        {
            Guard.Run(m_UpdatedControllers[i], deltaTime, static (controller, delta) => controller.Update(delta));
        }
    }

    /// <inheritdoc cref="UpdateWorldObject"/>
    public void LateUpdateWorldObject(float deltaTime)
    {
        if (m_HasDisposed || !m_LateRemoteness.HasTurn(this, ref deltaTime))
        {
            return;
        }
        IfAlive(m_Context)?.LateUpdateContext(deltaTime);
        for (var i = 0; i < m_Controllers.Count; i++)
        {
            Guard.Run(m_Controllers[i], deltaTime, static (controller, delta) => controller.LateUpdateController(delta));
        }
    }

    /// <summary>Loads the saved state of the object.</summary>
    public void LoadInitialState() => GetController<WorldObjectSaveLoadController>()?.DoLoad();

    public void RegisterNotificationReceiver(ICharacterNotification receiver)
    {
        if (m_CharacterNotificationReceivers.Contains(receiver))
        {
            return;
        }
        m_CharacterNotificationReceivers.Add(receiver);
        if (m_CharacterNotificationReceivers.Count == 1)
        {
            Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        }
    }

    public void UnregisterNotificationReceiver(ICharacterNotification receiver)
    {
        if (m_CharacterNotificationReceivers.Remove(receiver) && m_CharacterNotificationReceivers.Count == 0)
        {
            Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        }
    }

    /// <summary>The first controller of this type or one derived from it.</summary>
    [AliveOrNull]
    public T GetController<T>() where T : class => m_Controllers.Find(static controller => controller is T) as T;

    /// <summary>The first behaviour of this type in any state.</summary>
    [AliveOrNull]
    public T GetBehaviour<T>() where T : class => IfAlive(m_Context)?.GetBehaviour<T>();

    public List<T> GetBehaviours<T>() where T : class => IfAlive(m_Context)?.GetBehaviours<T>() ?? [];

    /// <summary>The first behaviour of this type that is active in the current state.</summary>
    [AliveOrNull]
    public T GetActiveBehaviour<T>() where T : class => IfAlive(m_Context)?.GetActiveBehaviour<T>();

    /// <summary>Null when no state is current.</summary>
    public IReadOnlyList<WorldObjectBehavior> GetActiveBehaviours() => IfAlive(m_Context)?.CurrentWorldObjectState?.ActiveBehaviours;

    public void SetToStateWithBehaviour<T>() where T : class
    {
        if (Alive(m_Context))
        {
            m_Context.SetState(m_Context.GetStateWithBehaviour<T>());
        }
    }

    /// <summary>Ends the current state as if it had finished, so that its next one begins.</summary>
    public void ForceEndCurrentState() => IfAlive(m_Context)?.CurrentWorldObjectState?.OnEnd();

    /// <summary>Back to the first state.</summary>
    public void ForceRestartContext() => IfAlive(m_Context)?.StartContext();

    /// <summary>Goes there at once when it already runs, else begins there.</summary>
    public void SetInitialState(WorldObjectState state) => IfAlive(m_Context)?.SetInitialState(state);

    public void OnNewVisualLoaded(SceneObject asset) => IfAlive(m_Context)?.OnNewVisualLoaded(asset);

    public void OnVisualUnloading(SceneObject asset) => IfAlive(m_Context)?.OnVisualUnloading(asset);

    public bool IsPointContained(Vector3 point) => Alive(m_CullingGroup) && m_CullingGroup.IsPointWithinGroup(point);

    public bool IsVisibleOnScreen(bool allVisible) => Alive(m_CullingGroup) && (allVisible ? m_CullingGroup.IsAllVisible : m_CullingGroup.IsAnyVisible);

    /// <summary>Whether the object may be in the picture; true if that isn't known. Use this for mere decoration.</summary>
    public bool MayBeSeen => !Alive(m_CullingGroup) || m_CullingGroup.IsAnyVisible;

    /// <param name="removeDataOverride">A spawned object is kept from now on like one that was placed.</param>
    public void SaveState(bool removeDataOverride = false)
    {
        if (GetController<WorldObjectSaveLoadController>() is { } saving)
        {
            if (removeDataOverride)
            {
                saving.SetDataOverride(null, doLoad: false);
            }
            saving.DoSave();
        }
    }

    public bool HasTag(eWorldObjectTag tag) => Alive(m_WorldObjectData) && m_WorldObjectData.WorldObjectTags.Contains(tag.Value);

    public void AddTag(eWorldObjectTag tag)
    {
        IfAlive(m_WorldObjectData)?.AddTag(tag.Value);
        Locator.Get<WorldObjectService>()?.AddToTaggedWorldObjects(this);
    }

    public void SetObjectActive(bool active) => SceneObject.SetActive(active);

    public void SetShadow(bool enable) => CreateCharacterLikeShadow = enable;

    /// <summary>Called when the state has changed, as the new one may need updates or not.</summary>
    internal void RefreshTicking()
    {
        if (!m_HasInitialized)
        {
            return;
        }
        var state = IfAlive(m_Context)?.CurrentWorldObjectState;
        NeedsUpdate = IfAlive(state)?.HasUpdates is true || m_UpdatedControllers.Count > 0;
        NeedsLateUpdate = IfAlive(state)?.HasLateUpdates is true || m_Controllers.Exists(static controller => TickHooks.Has(controller, nameof(controller.LateUpdateController)));
        if ((NeedsUpdate && !IsListed) || (NeedsLateUpdate && !IsLateListed))
        {
            Locator.Get<WorldObjectService>()?.List(this);
        }
    }

    protected override void OnEnabled()
    {
        m_IsEnable = SceneObject.ActiveSelf;
        if (m_HasStarted)
        {
            StartRoutine(OfferItself());
        }
    }

    protected override void OnDisabled() => m_IsEnable = SceneObject.ActiveSelf;

    protected override void OnFirstFrame()
    {
        m_HasStarted = true;
        if (FlowManager.IsInstanceNull && Locator.Get<WorldObjectService>() is null)
        {
            // A scene that a developer opened alone.
            Initialize();
        }
        StartRoutine(OfferItself());
    }

    protected override void OnChildrenChanged()
    {
        m_Remoteness.OnChildrenChanged();
        m_LateRemoteness.OnChildrenChanged();
    }

    protected override void OnDestroyed() => Dispose();

    private IEnumerator OfferItself()
    {
        while (!m_HasInitialized && !m_HasDisposed)
        {
            if (!WaitsForArea)
            {
                TryInitialize();
            }
            yield return null;
        }
    }

    private Dictionary<string, object> GetInitializationParameters()
    {
        var parameters = new Dictionary<string, object> { [WorldObjectContext.WORLD_OBJECT_PARENT_PARAM] = this };
        if (Alive(m_FollowTerrainBehaviour))
        {
            parameters[WorldObjectContext.FOLLOW_TERRAIN_BEHAVIOUR_PARAM] = m_FollowTerrainBehaviour;
        }
        if (Alive(m_CullingGroup))
        {
            parameters[WorldObjectContext.CULLING_GROUP_PARAM] = m_CullingGroup;
        }
        return parameters;
    }

    private void SetUp<T>(T part, Action<T, WorldObject> setUp) where T : SceneComponent
    {
        if (Alive(part))
        {
            Guard.Run(part, this, setUp);
        }
    }

    private static void TearDown<T>(T part) where T : SceneComponent, IDisposable
    {
        if ((object)part is not null)
        {
            Guard.Run(part, static one => one.Dispose());
        }
    }
}
