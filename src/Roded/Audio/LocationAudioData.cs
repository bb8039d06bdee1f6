using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio;

/// <summary>The music and the ambience of a place, each with its opening.</summary>
public sealed class LocationAudioData : DataAsset
{
    [Authored]
    public SoundClip GameMusicIntro { get; private set; }

    [Authored]
    public SoundClip GameMusicLoop { get; private set; }

    [Authored]
    public float GameMusicVolume { get; private set; } = 1;

    [Authored]
    public SoundClip AmbienceIntro { get; private set; }

    [Authored]
    public SoundClip AmbienceLoop { get; private set; }

    /// <summary>When the loop fades out.</summary>
    [Authored]
    public SoundClip AmbienceEnd { get; private set; }
}
