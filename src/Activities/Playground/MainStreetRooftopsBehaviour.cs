using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A fence round the roofs, which is there only while the pup is up there.</summary>
public sealed class MainStreetRooftopsBehaviour : WorldObjectBehavior, ICharacterNotification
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
        EnableOutOfBoundsCollider(false);
    }

    public override void Dispose()
    {
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        EnableOutOfBoundsCollider(false);
        m_TouchNavigationService = null;
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
    }

    public void OnCurrentCharacterChanged(Character newCharacter) => EnableOutOfBoundsCollider(false);

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        EnableOutOfBoundsCollider(IsPlayed(caster));
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (IsPlayed(caster))
        {
            EnableOutOfBoundsCollider(true);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        OnGone(caster);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        OnGone(caster);
    }

    private static bool IsPlayed(ZoneDetectionCasterController caster) => IfAlive(caster)?.Character is { IsCurrentCharacter: true };

    private void OnGone(ZoneDetectionCasterController caster)
    {
        if (IsPlayed(caster))
        {
            EnableOutOfBoundsCollider(false);
        }
    }

    private void EnableOutOfBoundsCollider(bool enable)
    {
        if (!Alive(m_OutOfBoundCollider) || m_OutOfBoundCollider.ComponentEnabled == enable)
        {
            return;
        }
        m_OutOfBoundCollider.ComponentEnabled = enable;
        m_WorldObjectColliders.ForEach(collider => collider.ComponentEnabled = enable);
        // Taps that lead nowhere look for a place near them, and not on the fence.
        if (IfAlive(m_TouchNavigationService)?.OutOfBoundsCollider is { } fences)
        {
            fences.Remove(m_OutOfBoundCollider);
            if (enable)
            {
                fences.Add(m_OutOfBoundCollider);
            }
        }
    }
}
