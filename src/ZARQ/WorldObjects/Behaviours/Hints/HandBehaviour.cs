using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A hand taps on the first of several things that still waits for a finger, and on the checkmark when none does.</summary>
public sealed class HandBehaviour : WorldObjectBehavior
{
    /// <summary>What there is to touch, in the order in which it is shown.</summary>
    [Authored, Needed]
    private List<WorldObject> m_Offers = [];

    /// <summary>Part of a thing that is to be touched.</summary>
    public interface IOffer
    {
        bool WaitsForFinger { get; }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<UIService>() is not { Hand: { } hand } screen)
        {
            return;
        }
        if (m_Offers.Find(static offer => offer.GetBehaviour<IOffer>() is { WaitsForFinger: true }) is { WorldObjectTouchReceiver.TouchedBounds: { } next })
        {
            hand.PlayHintAtWorldPosition(next.Center, null);
        }
        else if (screen.GetUIHandler(eUIHandlerType.CHECKMARK_BUTTON) is { IsShowing: true } done)
        {
            hand.PlayHintAtUIPosition(done.VisualCenter.Position);
        }
    }
}
