using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Sound;
using Roded.Types;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>The sounds of a treat in one world.</summary>
[Serializable]
public sealed class WorldToAudioClipList
{
    [Authored, TypeSafeEnum(typeof(World))]
    private string m_WorldType = "NONE";

    [Authored]
    private List<SoundClip> m_AudioClips = [];

    public World WorldType => m_WorldType;

    public List<SoundClip> AudioClips => m_AudioClips;

    /// <summary>Null where the world has none of its own.</summary>
    public static List<SoundClip> FindForCurrentWorld(List<WorldToAudioClipList> lists)
        => Locator.Get<SandboxAreaService>() is { } areas ? lists.Find(list => list.WorldType == areas.CurrentWorldType)?.AudioClips : null;
}
