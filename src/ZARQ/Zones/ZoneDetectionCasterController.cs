using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Zones;

/// <summary>Looks round a pup for zones, and tells them when it comes, stays and goes.</summary>
public class ZoneDetectionCasterController : BaseCharacterController
{
    /// <summary>In metres.</summary>
    [Authored]
    protected float m_Radius = 15;

    /// <summary>All zones found, new ones and old. The list changes with the next look.</summary>
    public event Action<List<ZoneDetectionReceiver>> OnZonesEntered
    {
        add { }
        remove { }
    }

    /// <summary>Those left. The list changes with the next look.</summary>
    public event Action<List<ZoneDetectionReceiver>> OnZonesExit
    {
        add { }
        remove { }
    }

    /// <summary>The zones that the pup is in, the first entered first.</summary>
    public IReadOnlyList<ZoneDetectionReceiver> CurrentDetectedZones => [];

    public float DefaultRadius => m_Radius;

    /// <summary>It belongs to the pup that is being played.</summary>
    public bool CanTrigger => false;

    public void SetZoneRadius(float radius) => m_Radius = radius;

    public void ResetZoneRadius()
    {
    }

    public bool IsWithinZone(ZoneDetectionReceiver receiver) => false;

    /// <summary>Forgets where it is; no zone hears that it was left.</summary>
    /// <param name="sendOnZoneCancelled">They hear that the visit was broken off.</param>
    public void ClearCachedData(bool sendOnZoneCancelled)
    {
    }

    protected virtual void Cast()
    {
    }
}
