using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A fence round the roofs, which is there only while the pup is up there.</summary>
public sealed class MainStreetRooftopsBehaviour : NearPupBehaviour
{
    [Authored, Needed]
    private Collider m_OutOfBoundCollider;

    /// <summary>Come and go with it.</summary>
    [Authored]
    private List<Collider> m_WorldObjectColliders = [];

    private TouchNavigationService m_TouchNavigationService;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TouchNavigationService = Locator.Get<TouchNavigationService>();
        SetNear(false);
    }

    public override void Dispose()
    {
        SetNear(false);
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        AtEnd(() => Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this));
    }

    protected override void SetNear(bool isNear)
    {
        if (!Alive(m_OutOfBoundCollider) || m_OutOfBoundCollider.ComponentEnabled == isNear)
        {
            return;
        }
        m_OutOfBoundCollider.ComponentEnabled = isNear;
        m_WorldObjectColliders.ForEach(collider => collider.ComponentEnabled = isNear);
        // Taps that lead nowhere look for a place near them, and not on the fence.
        if (IfAlive(m_TouchNavigationService)?.OutOfBoundsCollider is { } fences)
        {
            fences.Remove(m_OutOfBoundCollider);
            if (isNear)
            {
                fences.Add(m_OutOfBoundCollider);
            }
        }
    }
}
