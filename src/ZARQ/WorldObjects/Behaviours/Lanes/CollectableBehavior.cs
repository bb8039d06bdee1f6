/*
 * Turns a trigger into a CollectableEvent that carries the object and its score. Zone and
 * collision each have a switch of their own, and both lead to TriggerBehavior, which dispatches
 * the event. ScrollerSpawnerBehaviour hears it and starts its catch-up clock afresh.
 */
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ZARQ.PatternGeneration;

/// <summary>Tells the game that its object was collected.</summary>
public class CollectableBehavior : SelfTriggeringBehavior
{
    [Authored]
    private bool _triggerOnWithinZone;

    [Authored]
    private bool _triggerOnCollision;

    [Authored]
    private int _score = 1;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (_triggerOnWithinZone)
        {
            TriggerBehavior();
        }
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (_triggerOnCollision)
        {
            TriggerBehavior();
        }
    }

    /// <summary>
    /// Can also be called directly, so an object may be collected with both switches off.
    /// </summary>
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        GameEventDispatcher.DispatchEvent(new CollectableEvent(CurrentWorldObject, _score));
    }
}
