using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Waits for a pup that drives into the basin.</summary>
public sealed class FountainOffBehaviour : WorldObjectBehavior
{
    [Authored]
    private eInteractionType m_Type = eInteractionType.WATER_SLIDE;

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        if (Locator.Get<InteractionService>()?.IsInteractionTypeEnabled(m_Type) is not false)
        {
            base.OnCollisionReceived(collisions);
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
