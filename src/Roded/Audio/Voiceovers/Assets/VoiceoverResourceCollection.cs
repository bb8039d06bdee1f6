using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>Several lines under one name.</summary>
public abstract class VoiceoverResourceCollection : VoiceoverResource
{
    [NotAuthored]
    public VoiceoverResource CurrentVoiceover;

    [Authored]
    public virtual List<VoiceoverResource> Voiceovers { get; set; } = [];

    [AliveOrNull]
    public virtual VoiceoverResource Current
    {
        get => IfAlive(CurrentVoiceover);
        set => CurrentVoiceover = value;
    }

    /// <summary>The line that comes next. Asking changes nothing, except that a random line is drawn.</summary>
    [AliveOrNull]
    public virtual VoiceoverResource Next => GetNextVoiceover();

    [AliveOrNull]
    public virtual VoiceoverResource Previous => GetPreviousVoiceover();

    public override void Reset()
    {
        base.Reset();
        CurrentVoiceover = null;
        foreach (var item in Voiceovers)
        {
            if (Alive(item))
            {
                item.Reset();
            }
        }
    }

    public override bool Equals(VoiceoverResource other)
        => base.Equals(other) && other is VoiceoverResourceCollection collection && HasSameItems(collection);

    /// <summary>Whether another collection has the same lines in the same order.</summary>
    internal bool HasSameItems(VoiceoverResourceCollection other)
        => Voiceovers is not null && other.Voiceovers is not null && Voiceovers.SequenceEqual(other.Voiceovers);

    [AliveOrNull]
    protected abstract VoiceoverResource GetNextVoiceover();

    [AliveOrNull]
    protected abstract VoiceoverResource GetPreviousVoiceover();
}
