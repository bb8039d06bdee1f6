using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.StateMachines;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// The states of a <see cref="WorldObject"/>. What happens to the object reaches the behaviours of the current one.
/// A state that ends by itself is switched off after the next one was switched on; one that is broken off, before.
/// </summary>
public class WorldObjectContext : MachineContext
{
    public const string WORLD_OBJECT_PARENT_PARAM = "WorldObjectParent";
    public const string FOLLOW_TERRAIN_BEHAVIOUR_PARAM = "FollowTerrainBehaviour";
    public const string CULLING_GROUP_PARAM = "CullingGroup";

    /// <summary>Another state has begun.</summary>
    public event Action<WorldObjectContext> OnNewStateBegin
    {
        add { }
        remove { }
    }

    [AliveOrNull]
    public WorldObjectState CurrentWorldObjectState => CurrentMachineState as WorldObjectState;

    public WorldObject WorldObject => null;

    /// <summary>All of it is in the picture.</summary>
    public bool IsVisible => false;

    public WorldObjectState PreviousState => null;

    public bool IsCleanedUp => !m_IsInitialized;

    public bool IsFollowingTerrain => false;

    /// <summary>Goes there at once when a state is current, unless forced to wait for the next start.</summary>
    public void SetInitialState(WorldObjectState state, bool force = false)
    {
    }

    public void OnTouchBegan()
    {
    }

    public void OnTouchMoved()
    {
    }

    public void OnTouchEnded()
    {
    }

    public void OnTouchTapped()
    {
    }

    /// <summary>The ground was tapped for this object.</summary>
    public void OnNaviationTouched()
    {
    }

    public void OnWithinZone(ZoneDetectionCasterController caster)
    {
    }

    public void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
    }

    public void OnOutsideZone(ZoneDetectionCasterController caster)
    {
    }

    public void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
    }

    public void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
    }

    public void OnVisible()
    {
    }

    public void OnHidden()
    {
    }

    public void OnNewVisualLoaded(SceneObject asset)
    {
    }

    public void OnVisualUnloading(SceneObject asset)
    {
    }

    [AliveOrNull]
    public T GetActiveBehaviour<T>() where T : class => null;

    [AliveOrNull]
    public T GetCurrentStateBehaviour<T>() where T : class => null;

    [AliveOrNull]
    public T GetBehaviour<T>() where T : class => null;

    public List<T> GetBehaviours<T>() where T : class => [];

    [AliveOrNull]
    public WorldObjectState GetStateWithBehaviour<T>() where T : class => null;

    public void UpdateFollowTerrain(float deltaTime)
    {
    }

    public void ResetLocalRotation()
    {
    }

    public void ResetParentRotation()
    {
    }
}
