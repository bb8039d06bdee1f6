using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;

namespace ZARQ.Zones;

/// <summary>A pup that the played one bumps into.</summary>
public sealed class CharacterZoneDetectionReceiver : ZoneDetectionReceiver
{
    [Authored]
    private Character m_Character;

    [Authored]
    private List<string> m_VehicleCollisionSFX = [];

    public override void OnZoneEntered(ZoneDetectionCasterController caster)
    {
        base.OnZoneEntered(caster);
        if (caster.CanTrigger && caster.Character != m_Character)
        {
            SFX.PlayRandom(m_VehicleCollisionSFX);
        }
    }
}
