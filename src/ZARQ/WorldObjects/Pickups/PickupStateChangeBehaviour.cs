using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Entity;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Goes to another state when a fitting thing is picked up, dropped or delivered anywhere.</summary>
public class PickupStateChangeBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<WorldObjectPickupBehaviour.ePickupType> _validPickupTypes = [];

    [Authored]
    protected PickupTargetEntity _entity;

    [Authored]
    protected List<WorldObjectInteractionGameEvent.eEventType> _eventTypes = [];

    [Authored]
    protected WorldObjectState _state;
}
