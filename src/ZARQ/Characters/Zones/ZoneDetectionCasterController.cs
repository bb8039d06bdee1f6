using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Zones;

/// <summary>
/// Looks for zones around a pup, and notifies them when the pup enters, stays and leaves. Every pup does so, not only the
/// played one; receivers check <see cref="CanTrigger"/>.
/// </summary>
public sealed class ZoneDetectionCasterController : BaseCharacterController
{
    /// <summary>In metres.</summary>
    [Authored]
    private float m_Radius = 15;

    private readonly Collider[] m_TempColliders = new Collider[20];
    private readonly List<ZoneDetectionReceiver> m_CurrentDetectedZones = [];
    private readonly List<ZoneDetectionReceiver> m_FoundZones = [];
    private readonly List<ZoneDetectionReceiver> m_ExitZones = [];
    private Action<List<ZoneDetectionReceiver>> m_OnZonesEntered;
    private Action<List<ZoneDetectionReceiver>> m_OnZonesExit;
    private float m_DefaultRadius;

    // Goes up when everything is forgotten, perhaps by a zone that is just being told something.
    private int m_Clearings;

    /// <summary>All zones there are now, new ones and old. The list changes with the next look.</summary>
    public event Action<List<ZoneDetectionReceiver>> OnZonesEntered { add => Handlers.AddOnce(ref m_OnZonesEntered, value); remove => m_OnZonesEntered -= value; }

    /// <summary>Raised with the zones that the pup has left. The list changes with the next check.</summary>
    public event Action<List<ZoneDetectionReceiver>> OnZonesExit { add => Handlers.AddOnce(ref m_OnZonesExit, value); remove => m_OnZonesExit -= value; }

    /// <summary>The zones that the pup is in, the first entered first.</summary>
    public IReadOnlyList<ZoneDetectionReceiver> CurrentDetectedZones => m_CurrentDetectedZones;

    public float DefaultRadius => m_DefaultRadius;

    public float Radius => m_Radius;

    /// <summary>The caster belongs to the played pup.</summary>
    public bool CanTrigger => Alive(m_Character) && m_Character.CharacterName != CharacterName.NONE && m_Character.IsCurrentCharacter;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        LeaveForbiddenZone();
    }

    public override void Dispose()
    {
        base.Dispose();
        ClearCachedData(false);
        (m_OnZonesEntered, m_OnZonesExit) = (null, null);
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        Cast();
    }

    /// <summary>The pup changes its form: it stays in its zones, and none hears of a coming or going.</summary>
    public override void TryTransferRuntimeInfo(Character currentCharacter)
    {
        base.TryTransferRuntimeInfo(currentCharacter);
        ClearCachedData(true);
        if (currentCharacter.GetCharacterController<ZoneDetectionCasterController>() is { } previous)
        {
            m_CurrentDetectedZones.AddRange(previous.m_CurrentDetectedZones);
            previous.ClearCachedData(false);
        }
    }

    public void SetZoneRadius(float radius) => m_Radius = radius;

    public void ResetZoneRadius() => m_Radius = m_DefaultRadius;

    public bool IsWithinZone(ZoneDetectionReceiver receiver)
        => (m_CurrentDetectedZones.Contains(receiver) || m_FoundZones.Contains(receiver)) && !m_ExitZones.Contains(receiver);

    /// <summary>Forgets where it is; no zone hears that it was left.</summary>
    /// <param name="sendOnZoneCancelled">They hear that the visit was broken off, the last entered first.</param>
    public void ClearCachedData(bool sendOnZoneCancelled)
    {
        m_Clearings++;
        while (sendOnZoneCancelled && m_CurrentDetectedZones.Count > 0)
        {
            var zone = m_CurrentDetectedZones[^1];
            m_CurrentDetectedZones.RemoveAt(m_CurrentDetectedZones.Count - 1);
            if (Alive(zone))
            {
                Guard.Run(zone, this, static (left, caster) => left.OnZoneCancelled(caster));
            }
        }
        m_CurrentDetectedZones.Clear();
        m_FoundZones.Clear();
        m_ExitZones.Clear();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_DefaultRadius = m_Radius;
    }

    private void Cast()
    {
        m_FoundZones.Clear();
        m_ExitZones.Clear();
        var clearings = m_Clearings;
        var count = FindColliders();
        var hasEntered = false;
        for (var i = 0; i < count && clearings == m_Clearings; i++)
        {
            if (FindZone(m_TempColliders[i]) is not { } zone)
            {
                continue;
            }
            if (!m_FoundZones.Contains(zone))
            {
                m_FoundZones.Add(zone);
            }
            if (m_CurrentDetectedZones.Contains(zone))
            {
                Guard.Run(zone, this, static (near, caster) => near.OnZoneUpdate(caster));
                continue;
            }
            m_CurrentDetectedZones.Add(zone);
            hasEntered = true;
            Guard.Run(zone, this, static (near, caster) => near.OnZoneEntered(caster));
        }
        Array.Clear(m_TempColliders);
        LeaveZones(clearings);
        if (hasEntered && clearings == m_Clearings)
        {
            Guard.Raise(m_OnZonesEntered, m_FoundZones);
        }
        if (m_ExitZones.Count > 0 && m_OnZonesExit is not null && clearings == m_Clearings)
        {
            Guard.Raise(m_OnZonesExit, m_ExitZones);
            m_ExitZones.Clear();
        }
    }

    private void LeaveZones(int clearings)
    {
        for (var i = m_CurrentDetectedZones.Count - 1; i >= 0 && clearings == m_Clearings; i--)
        {
            var zone = m_CurrentDetectedZones[i];
            if (!m_FoundZones.Contains(zone) && !(Alive(zone) && zone.Keeps(this)))
            {
                m_ExitZones.Add(zone);
                m_CurrentDetectedZones.RemoveAt(i);
                Guard.Run(zone, this, static (left, caster) => left.OnZoneExited(caster));
            }
        }
    }

    private void LeaveForbiddenZone()
    {
        var count = FindColliders();
        for (var i = 0; i < count; i++)
        {
            if (FindZone(m_TempColliders[i]) is { DontSpawnCharacterInZone: true, CharacterOutsideZoneSpawnAnchor: { } outside })
            {
                m_Character.Transform.SetPose(outside.Position, outside.Rotation);
                Locator.Get<CharacterService>()?.FixCharacterOverlap(m_Character);
                break;
            }
        }
        Array.Clear(m_TempColliders);
    }

    private int FindColliders()
        => Queries.OverlapSphere(Transform.Position, m_Radius, m_TempColliders, LayerConstants.LayerMasks.DETECTION | LayerConstants.LayerMasks.VEHICLE);

    [AliveOrNull]
    private static ZoneDetectionReceiver FindZone(Collider collider) => collider.GetComponentInParent<ZoneDetectionReceiver>();
}
