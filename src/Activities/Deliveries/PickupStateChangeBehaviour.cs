using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Entity;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Goes to another state when a fitting thing is picked up, dropped or delivered anywhere.</summary>
public sealed class PickupStateChangeBehaviour : WorldObjectBehavior
{
    /// <summary>The kinds of things that count; without any, lost things that the target takes.</summary>
    [Authored]
    private List<WorldObjectPickupBehaviour.ePickupType> _validPickupTypes = [];

    [Authored]
    private PickupTargetEntity _entity;

    [Authored]
    private List<WorldObjectInteractionGameEvent.eEventType> _eventTypes = [];

    [Authored]
    private WorldObjectState _state;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Hear<WorldObjectInteractionGameEvent>(OnInteractionEvent);
    }

    private void OnInteractionEvent(WorldObjectInteractionGameEvent gameEvent)
    {
        if (_eventTypes.Contains(gameEvent.EventType) && IsOnSameState && Alive(gameEvent.WorldObject) && Fits(gameEvent))
        {
            Context.SetState(_state);
        }
    }

    private bool Fits(WorldObjectInteractionGameEvent gameEvent)
        => _validPickupTypes.Count > 0
            ? gameEvent.WorldObjectBehaviour is WorldObjectPickupBehaviour pickup && _validPickupTypes.Contains(pickup.PickupType)
            : Alive(_entity) && gameEvent.WorldObject.GetController<LostItemController>() is { } lost && _entity.IsValid(lost.PickupType);
}
