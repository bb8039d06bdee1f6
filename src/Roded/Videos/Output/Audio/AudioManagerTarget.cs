/*
 * Overrides only the choice of the source, and so redirects all that AudioSourceTarget does on
 * playback events to the one of AudioManager.
 */
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;

namespace Roded.Videos.Output.Audio;

/// <summary>Through the source that all films share.</summary>
public sealed class AudioManagerTarget : AudioSourceTarget
{
    public const string DebugTag = "Videos";

    /// <summary>
    /// The authored source serves only while there is no AudioManager. If there is one without a
    /// video source, the result is null and not the authored source.
    /// </summary>
    [AliveOrNull]
    protected override SoundSource GetAudioSource() => AudioManager.Instance is { } audio ? audio.VideoAudioSource : base.GetAudioSource();
}
