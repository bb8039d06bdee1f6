using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>While its state lasts, only the things of a group can be used, for a game in the middle of others.</summary>
public sealed class OnlyGroupTouchableBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform _group;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Locator.Get<InteractionService>() is { } interactions && Alive(_group))
        {
            Hold(interactions.AlsoAllowed, _group.GetComponentsInChildren<WorldObject>());
            Hold(interactions.OnlyAllowed, []);
        }
    }
}
