using System;
using System.Buffers;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;
using ZARQ.Worlds;
using ZARQ.Zones;
using static ZARQ.Characters.CarStatusController;

namespace ZARQ.WorldObjects;

/// <summary>Clean water: it splashes, and washes off what sticks to a vehicle.</summary>
public sealed class WaterSurfaceBehaviour : SurfaceBehaviour
{
    private const int MaxHits = 32;

    [Authored]
    private ParticleEmitter m_GlintParticleSystem;

    /// <summary>The splashes fly where the water is below the pup, not where its wheels are.</summary>
    [Authored]
    private bool _useCustomParticlePosition;

    [Authored]
    private float _raycastDistance = 50;

    [Authored]
    private int _positionColliderLayer = LayerConstants.LayerMasks.TERRAIN;

    [Authored]
    private bool _triggerOnWithinZone = true;

    [Authored]
    private bool _triggerOnOutsideZone = true;

    protected override eCarStatus CarStatusToApply => eCarStatus.CLEAN;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (_triggerOnWithinZone && GetCharacterData(caster) is { CanCharacterTriggerVehicleVFX: true } data)
        {
            StartEffect(data);
        }
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (GetCharacterData(caster) is not { } data)
        {
            return;
        }
        if (data.CanCharacterTriggerVehicleVFX)
        {
            var isSplashing = IfAlive(data.m_CarStatusController)?.VFXType == eCarStatus.CLEAN;
            if (data.IsCharacterMoving && !isSplashing)
            {
                StartEffect(data);
            }
            else if (!data.IsCharacterMoving && isSplashing)
            {
                EndEffect(data, withTimer: false);
            }
        }
        else if (data.CanCharacterTriggerOnFootVFX && Alive(data.m_NavigationController))
        {
            IfAlive(data.m_CharacterOnFootVFXController)?.EnableWaterParticleSystem(data.m_NavigationController.IsAgentActiveOnNavMesh);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (!_triggerOnOutsideZone || GetCharacterData(caster) is not { } data || !Alive(data.m_Character))
        {
            return;
        }
        if (data.m_Character.IsOnFoot)
        {
            IfAlive(data.m_CharacterOnFootVFXController)?.EnableWaterParticleSystem(false);
        }
        else
        {
            EndEffect(data, withTimer: false);
        }
    }

    protected override void StartEffect(CharacterData data)
    {
        base.StartEffect(data);
        if (!Alive(data.m_CarStatusController))
        {
            return;
        }
        data.m_CarStatusController.EnableParticleSystem(eCarStatus.CLEAN, true, position: _useCustomParticlePosition ? FindWater(data.m_Character.Transform.Position) : null);
        if (data.m_CarStatusController.CurrentCarStatus is eCarStatus.MUDDY or eCarStatus.TAR or eCarStatus.SWAMPY)
        {
            SetCarStatus(data);
        }
    }

    protected override void SetCarStatus(CharacterData data)
    {
        base.SetCarStatus(data);
        if (data.IsStatusPriority(eCarStatus.CLEAN))
        {
            data.m_CarStatusController.SetCarStatus(eCarStatus.CLEAN, 0);
            data.m_CarStatusController.EnableMudVisualOnVehicle(false, 1);
            data.m_CarStatusController.EnableCleaningVFXs(true);
            IfAlive(m_GlintParticleSystem)?.Play();
        }
    }

    private Vector3? FindWater(Vector3 from)
    {
        var hits = ArrayPool<RayHit>.Shared.Rent(MaxHits);
        try
        {
            var count = Queries.Ray(new Ray(from, Vector3.Down), hits.AsSpan(0, MaxHits), _raycastDistance, _positionColliderLayer);
            return count > 0 ? RaycastHelper.GetClosestRaycastHit(hits, count).Point : null;
        }
        finally
        {
            ArrayPool<RayHit>.Shared.Return(hits);
        }
    }
}
