using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets each part of a thing react to a tap in its own way, and the whole thing to a stroke.</summary>
public sealed class PartsTouchableBehaviour : WorldObjectSwipeTapBehaviour
{
    /// <summary>One behaviour for each of the colliders, in the same order.</summary>
    [Authored]
    private List<WorldObjectBehavior> _triggerOnTaps = [];

    /// <summary>To the right, or up.</summary>
    [Authored]
    private WorldObjectBehavior _triggerOnSwipe;

    [Authored]
    private WorldObjectBehavior _triggerOnSwipeBack;

    protected override void OnSwiped(bool isPositive)
    {
        base.OnSwiped(isPositive);
        IfAlive(isPositive ? _triggerOnSwipe : _triggerOnSwipeBack)?.TriggerBehavior();
    }

    protected override void OnTappableColliderTapped(int index)
    {
        base.OnTappableColliderTapped(index);
        if (index < _triggerOnTaps.Count)
        {
            IfAlive(_triggerOnTaps[index])?.TriggerBehavior();
        }
    }
}
