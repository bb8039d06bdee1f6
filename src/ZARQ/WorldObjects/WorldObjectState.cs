using System.Collections.Generic;
using Engine.Objects;
using ZARQ.StateMachines;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>One of the things that a world object can be doing: a row of behaviours that are on while it lasts.</summary>
public class WorldObjectState : MachineState
{
    [Authored]
    protected List<WorldObjectBehavior> m_WorldObjectBehaviors = [];

    /// <summary>Those that say they are active; a new list each time.</summary>
    public IReadOnlyList<WorldObjectBehavior> ActiveBehaviours => [];

    public IReadOnlyList<WorldObjectBehavior> AllBehaviours => m_WorldObjectBehaviors;

    public virtual void OnVisible()
    {
    }

    public virtual void OnHidden()
    {
    }

    public virtual void OnTouchBegan()
    {
    }

    public virtual void OnTouchMoved()
    {
    }

    public virtual void OnTouchEnded()
    {
    }

    public virtual void OnTouchTapped()
    {
    }

    public virtual void OnNavigationTouched()
    {
    }

    public virtual void OnWithinZone(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnOutsideZone(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
    }

    /// <summary>Switches its behaviours off.</summary>
    public virtual void StopState()
    {
    }

    public void OnNewVisualLoaded(SceneObject asset)
    {
    }

    public void OnVisualUnloading(SceneObject asset)
    {
    }

    [AliveOrNull]
    public T GetWorldObjectBehavior<T>() where T : class => null;

    public List<T> GetWorldObjectBehaviors<T>() where T : class => [];

    /// <summary>Holds for every later end of this state.</summary>
    public void OverrideNextState(WorldObjectState state) => m_NextState = state;
}
