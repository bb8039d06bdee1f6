using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Zones;

/// <summary>A zone that wants to know which pups are in it. Its collider is on the same object or below.</summary>
public class ZoneDetectionReceiver : SceneComponent, IDisposable
{
    /// <summary>No pup starts in here.</summary>
    [Authored]
    protected bool m_DontSpawnCharacterInZone;

    /// <summary>Where such a pup starts instead.</summary>
    [Authored]
    protected Transform m_OutOfZoneCharacterSpawnPoint;

    // With the place of the pup.
    public event Action<ZoneDetectionReceiver, Vector3> OnZoneEnteredCallback
    {
        add { }
        remove { }
    }

    public event Action<ZoneDetectionReceiver, Vector3> OnZoneUpdateCallback
    {
        add { }
        remove { }
    }

    public event Action<ZoneDetectionReceiver> OnZoneExitedCallback
    {
        add { }
        remove { }
    }

    /// <summary>The pup is gone without having left.</summary>
    public event Action<ZoneDetectionReceiver> OnZoneCancelledCallback
    {
        add { }
        remove { }
    }

    public bool DontSpawnCharacterInZone => m_DontSpawnCharacterInZone;

    [AliveOrNull]
    public Transform CharacterOutsideZoneSpawnAnchor => m_OutOfZoneCharacterSpawnPoint;

    public virtual void Dispose()
    {
    }

    public virtual void OnZoneEntered(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnZoneExited(ZoneDetectionCasterController caster)
    {
    }

    public virtual void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
    }
}
