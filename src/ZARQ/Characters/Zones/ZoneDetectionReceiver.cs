using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Zones;

/// <summary>A zone that wants to know which pups are in it. Its collider is on the same object or below.</summary>
public class ZoneDetectionReceiver : SceneComponent, IDisposable
{
    /// <summary>No pup starts in here.</summary>
    [Authored]
    private bool m_DontSpawnCharacterInZone;

    /// <summary>The place at which such a pup starts instead.</summary>
    [Authored]
    private Transform m_OutOfZoneCharacterSpawnPoint;

    private Action<ZoneDetectionReceiver, Vector3> m_OnZoneEntered;
    private Action<ZoneDetectionReceiver, Vector3> m_OnZoneUpdate;
    private Action<ZoneDetectionReceiver> m_OnZoneExited;
    private Action<ZoneDetectionReceiver> m_OnZoneCancelled;

    /// <summary>Raised with the place of the pup.</summary>
    public event Action<ZoneDetectionReceiver, Vector3> OnZoneEnteredCallback { add => Handlers.AddOnce(ref m_OnZoneEntered, value); remove => m_OnZoneEntered -= value; }

    /// <inheritdoc cref="OnZoneEnteredCallback"/>
    public event Action<ZoneDetectionReceiver, Vector3> OnZoneUpdateCallback { add => Handlers.AddOnce(ref m_OnZoneUpdate, value); remove => m_OnZoneUpdate -= value; }

    public event Action<ZoneDetectionReceiver> OnZoneExitedCallback { add => Handlers.AddOnce(ref m_OnZoneExited, value); remove => m_OnZoneExited -= value; }

    /// <summary>The pup is gone without having left.</summary>
    public event Action<ZoneDetectionReceiver> OnZoneCancelledCallback { add => Handlers.AddOnce(ref m_OnZoneCancelled, value); remove => m_OnZoneCancelled -= value; }

    public bool DontSpawnCharacterInZone => m_DontSpawnCharacterInZone;

    [AliveOrNull]
    public Transform CharacterOutsideZoneSpawnAnchor => m_OutOfZoneCharacterSpawnPoint;

    /// <summary>A pup that is just outside counts as one that is still in it.</summary>
    public virtual bool Keeps(ZoneDetectionCasterController caster) => false;

    public virtual void Dispose()
    {
        (m_OnZoneEntered, m_OnZoneUpdate) = (null, null);
        (m_OnZoneExited, m_OnZoneCancelled) = (null, null);
    }

    public virtual void OnZoneEntered(ZoneDetectionCasterController caster) => Guard.Raise(m_OnZoneEntered, this, caster.Transform.Position);

    /// <summary>Called in each frame while the pup is in the zone.</summary>
    public virtual void OnZoneUpdate(ZoneDetectionCasterController caster) => Guard.Raise(m_OnZoneUpdate, this, caster.Transform.Position);

    public virtual void OnZoneExited(ZoneDetectionCasterController caster) => Guard.Raise(m_OnZoneExited, this);

    public virtual void OnZoneCancelled(ZoneDetectionCasterController caster) => Guard.Raise(m_OnZoneCancelled, this);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Dispose();
    }
}
