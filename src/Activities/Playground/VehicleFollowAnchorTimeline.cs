using System;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>One more part of a ride, with a seat of its own.</summary>
[Serializable]
public sealed class VehicleFollowAnchorTimeline
{
    [Authored]
    private Transform m_CharacterAnchor;

    /// <summary>Other anchors for pups that sit elsewhere.</summary>
    [Authored]
    private CharacterNameToTransformDictionary m_CharacterAnchorOverrides = [];

    [Authored]
    private TimelinePlayer m_Timeline;

    [Authored]
    private bool m_ResetCharacterRotationOnStart;

    [AliveOrNull]
    public TimelinePlayer Timeline => IfAlive(m_Timeline);

    public bool ResetCharacterRotationOnStart => m_ResetCharacterRotationOnStart;

    [AliveOrNull]
    public Transform GetCharacterAnchor(CharacterName characterName) => IfAlive(m_CharacterAnchorOverrides.TryGetValue(characterName, out var own) ? own : m_CharacterAnchor);
}
