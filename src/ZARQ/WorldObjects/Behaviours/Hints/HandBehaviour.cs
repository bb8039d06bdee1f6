using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A hand taps on something that the figure doesn't wear yet, and on the checkmark when nothing is missing.</summary>
public sealed class DressupHandBehaviour : WorldObjectBehavior
{
    /// <summary>What lies round the figure, in the order in which it is shown.</summary>
    [Authored, Needed]
    private List<WorldObject> m_Offers = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<UIService>() is not { Hand: { } hand } screen)
        {
            return;
        }
        if (m_Offers.Find(static offer => offer.GetBehaviour<DressupItemBehaviour>() is { IsMissing: true }) is { WorldObjectTouchReceiver.TouchedBounds: { } next })
        {
            hand.PlayHintAtWorldPosition(next.Center, null);
        }
        else if (screen.GetUIHandler(eUIHandlerType.CHECKMARK_BUTTON) is { IsShowing: true } done)
        {
            hand.PlayHintAtUIPosition(done.VisualCenter.Position);
        }
    }
}
