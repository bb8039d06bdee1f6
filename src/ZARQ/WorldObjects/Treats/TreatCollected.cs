using System.Collections.Generic;
using Engine.Objects;
using Engine.Sound;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A treat that flies to the pup who touched it.</summary>
public class TreatCollected : WorldObjectBehavior
{
    [Authored]
    protected PathLerp m_PathToCharacter;

    [Authored]
    protected SoundClip m_CollectedSFX;

    [Authored]
    protected List<WorldToAudioClipList> m_CollectedSFXOverridesByWorld = [];

    /// <summary>Where it goes back to when this is no moment for treats.</summary>
    [Authored]
    protected WorldObjectState m_IdleState;
}
