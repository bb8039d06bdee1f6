using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>Several lines under one name.</summary>
public abstract class VoiceoverResourceCollection : VoiceoverResource
{
    public VoiceoverResource CurrentVoiceover;

    [Authored]
    public virtual List<VoiceoverResource> Voiceovers { get; set; } = [];

    public virtual VoiceoverResource Current
    {
        get => CurrentVoiceover;
        set => CurrentVoiceover = value;
    }

    public virtual VoiceoverResource Next => GetNextVoiceover();

    public virtual VoiceoverResource Previous => GetPreviousVoiceover();

    protected abstract VoiceoverResource GetNextVoiceover();

    protected abstract VoiceoverResource GetPreviousVoiceover();
}
