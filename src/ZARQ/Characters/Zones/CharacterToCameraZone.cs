using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.Characters;

/// <summary>A camera zone for one form of a pup.</summary>
[Serializable]
public sealed class CharacterToCameraZone
{
    public CharacterID m_CharacterID;
    public CameraZone m_CameraZone;

    public CharacterID CharacterID => m_CharacterID;

    [AliveOrNull]
    public CameraZone CameraZone => m_CameraZone;

    [AliveOrNull]
    public static CameraZone GetCharacterCustomCameraZone(CharacterID characterID, List<CharacterToCameraZone> cameraZones)
        => cameraZones.Find(known => known.m_CharacterID == characterID)?.m_CameraZone;
}
