using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup put down or hand over the thing that it carries.</summary>
public sealed class DropCurrentItemBehaviour : WorldObjectBehavior
{
    /// <summary>The place where the thing falls; null for the usual one.</summary>
    [Authored]
    private Transform m_DropPositionOverride;

    /// <summary>Whoever carries this puts it down, played or not. Without it the played pup puts down what it has.</summary>
    [Authored]
    private Transform m_Carried;

    /// <summary>Whether the thing is only released, as another behaviour takes it.</summary>
    [Authored]
    private bool _releaseWithoutDrop;

    [Authored]
    private bool _sendEvent = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var pup = Alive(m_Carried) ? m_Carried.GetComponentInParent<Character>(includeInactive: true) : Pup;
        if (IfAlive(pup)?.GetCharacterController<BasePickupController>() is not { } pickup)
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
