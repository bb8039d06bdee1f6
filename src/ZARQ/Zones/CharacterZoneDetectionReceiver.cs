/*
 * Adds only authored data, a pup and a list of strings, to a zone receiver whose behaviour it
 * inherits unchanged.
 */
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Zones;

/// <summary>A pup that others bump into.</summary>
public class CharacterZoneDetectionReceiver : ZoneDetectionReceiver
{
    [Authored]
    protected Character m_Character;

    [Authored]
    protected List<string> m_VehicleCollisionSFX = [];
}
