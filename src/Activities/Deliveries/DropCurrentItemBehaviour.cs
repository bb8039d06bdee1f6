using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup put down or hand over the thing that it carries.</summary>
public sealed class DropCurrentItemBehaviour : WorldObjectBehavior
{
    /// <summary>The place where the thing falls; null for the usual one.</summary>
    [Authored]
    private Transform m_DropPositionOverride;

    /// <summary>Whether the thing is only released, as another behaviour takes it.</summary>
    [Authored]
    private bool _releaseWithoutDrop;

    [Authored]
    private bool _sendEvent = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup?.GetCharacterController<BasePickupController>() is not { } pickup)
        {
            return;
        }
        if (Alive(m_DropPositionOverride) && pickup.PickupTarget?.GetBehaviour<WorldObjectFallingBehaviour>() is { } falling)
        {
            falling.OverridePosition = m_DropPositionOverride.Position;
        }
        if (_releaseWithoutDrop)
        {
            pickup.ReleaseObjectWithoutDrop(_sendEvent, BasePickupController.DropDetails(CurrentWorldObject));
        }
        else
        {
            pickup.DropFor(CurrentWorldObject);
        }
    }
}
