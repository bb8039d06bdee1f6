using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Sound;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>The sounds of a treat in one world.</summary>
[Serializable]
public sealed class WorldToAudioClipList
{
    [Authored]
    private string m_WorldType = "NONE";

    [Authored]
    private List<SoundClip> m_AudioClips = [];

    public World WorldType => m_WorldType;

    public List<SoundClip> AudioClips => m_AudioClips;
}
