using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;
using static ZARQ.Characters.CarStatusController;

namespace ZARQ.WorldObjects;

/// <summary>A kind of ground that changes the looks of vehicles which drive through it.</summary>
public abstract class SurfaceBehaviour : WorldObjectBehavior
{
    /// <summary>A pup on such ground, with the parts of it that are needed.</summary>
    protected internal sealed class CharacterData(Character character)
    {
        public readonly Character m_Character = character;
        public readonly CarStatusController m_CarStatusController = character.GetCharacterController<CarStatusController>();
        public readonly CharacterOnFootVFXController m_CharacterOnFootVFXController = character.GetCharacterController<CharacterOnFootVFXController>();
        public readonly NavigationController m_NavigationController = character.GetCharacterController<NavigationController>();
        public readonly VehicleSFXController m_VehicleSFXController = character.GetCharacterController<VehicleSFXController>();
        public readonly CharacterRaceController m_RaceController = character.GetCharacterController<CharacterRaceController>();
        public readonly CharacterSpeedController SpeedController = character.GetCharacterController<CharacterSpeedController>();

        public bool IsCharacterMoving
            => IfAlive(m_NavigationController)?.IsAgentActiveOnNavMesh is true
                || IfAlive(m_RaceController) is { IsRacingActive: true, CurrentVelocity: > 0 }
                || IfAlive(SpeedController)?.FakeDefaultNormalizedSpeed is true;

        public bool CanCharacterTriggerVehicleVFX
            => Alive(m_Character) && !m_Character.IsOnFoot && (m_Character.IsCurrentCharacter || IfAlive(m_CarStatusController)?.AllowVFXWhenNotCurrentCharacter is true);

        public bool CanCharacterTriggerOnFootVFX => Alive(m_Character) && m_Character.IsOnFoot && m_Character.IsCurrentCharacter;

        /// <summary>Whether another look would replace the current one. Nothing covers gold.</summary>
        public bool IsStatusPriority(eCarStatus status) => status == eCarStatus.GOLD || IfAlive(m_CarStatusController)?.CurrentCarStatus != eCarStatus.GOLD;
    }

    /// <summary>Pups that don't touch the ground.</summary>
    [Authored]
    protected List<CharacterID> m_IgnoredCharacters = [CharacterID.LirraInVehicle, CharacterID.DinoLirraInVehicle, CharacterID.PelkoInVehicle];

    private readonly Dictionary<ZoneDetectionCasterController, CharacterData> m_CharacterData = [];

    protected virtual eCarStatus CarStatusToApply => eCarStatus.NONE;

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        // Ground that goes doesn't hear who leaves it.
        foreach (var data in m_CharacterData.Values)
        {
            StopSplashing(data);
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        SetStatusZone(caster, CarStatusToApply);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        SetStatusZone(caster, CarStatusToApply);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        SetStatusZone(caster, eCarStatus.NONE);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        SetStatusZone(caster, eCarStatus.NONE);
    }

    protected virtual void StartEffect(CharacterData data)
    {
    }

    /// <param name="withTimer">The splashes go on for a while.</param>
    protected virtual void EndEffect(CharacterData data, bool withTimer)
    {
        if (!Alive(data.m_CarStatusController))
        {
            return;
        }
        if (withTimer)
        {
            data.m_CarStatusController.EndParticleSystemWithTimer();
        }
        else
        {
            data.m_CarStatusController.EnableParticleSystem(CarStatusToApply, false);
        }
    }

    protected void StopSplashing(CharacterData data)
    {
        if (IfAlive(data.m_CarStatusController)?.VFXType == CarStatusToApply)
        {
            EndEffect(data, withTimer: false);
        }
    }

    protected virtual void SetCarStatus(CharacterData data)
    {
    }

    /// <summary>Null for a pup that doesn't touch the ground.</summary>
    protected CharacterData GetCharacterData(ZoneDetectionCasterController caster)
    {
        if (IfAlive(caster)?.Character is not { } character || m_IgnoredCharacters.Contains(character.CharacterID))
        {
            return null;
        }
        // A caster can go on with another form of its pup.
        if (!m_CharacterData.TryGetValue(caster, out var data) || !ReferenceEquals(data.m_Character, character))
        {
            m_CharacterData[caster] = data = new CharacterData(character);
        }
        return data;
    }

    /// <summary>Covers the vehicle, for so many seconds, or begins them anew.</summary>
    protected void Cover(CharacterData data, float seconds, float intensity, Color color)
    {
        var look = data.m_CarStatusController;
        if (!Alive(look))
        {
            return;
        }
        if (look.CurrentCarStatus == CarStatusToApply)
        {
            look.RestartCarStatusDurationTimer();
        }
        else if (data.IsStatusPriority(CarStatusToApply))
        {
            look.SetCarStatus(CarStatusToApply, seconds);
            look.EnableMudVisualOnVehicle(true, intensity);
            look.EnableCleaningVFXs(false);
            look.SetMudColour(color);
        }
    }

    private void SetStatusZone(ZoneDetectionCasterController caster, eCarStatus status) => IfAlive(GetCharacterData(caster)?.m_CarStatusController)?.CurrentStatusZone = status;
}
