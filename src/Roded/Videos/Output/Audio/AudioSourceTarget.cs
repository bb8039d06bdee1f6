/*
 * Makes a SoundSource follow the playback of a film: it starts, pauses, resumes, stops and seeks
 * with it. The playback methods get the source through the AudioSource property, which asks
 * GetAudioSource, so a subclass can redirect them all by overriding that one method. Without a
 * source they do nothing.
 */
using Engine.Films;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Videos.Output.Audio;

/// <summary>Through a source of the scene.</summary>
public class AudioSourceTarget : AudioTarget
{
    [Authored]
    private SoundSource _audioSource;

    public override VideoAudioOutput OutputMode => VideoAudioOutput.AudioSource;

    /// <summary>
    /// Not symmetrical: the setter fills the field, while the getter returns what GetAudioSource
    /// chooses, which in a subclass may be another source.
    /// </summary>
    [AliveOrNull]
    public SoundSource AudioSource
    {
        get => GetAudioSource();
        set => _audioSource = value;
    }

    public override void OnPlaybackStarted()
    {
        // Matches only a source that exists and is silent, so one that already plays isn't started
        // again.
        if (AudioSource is { IsPlaying: false } source)
        {
            source.Play();
        }
    }

    public override void OnPlaybackPaused() => AudioSource?.Pause();

    public override void OnPlaybackResumed() => AudioSource?.Resume();

    public override void OnPlaybackStopped() => AudioSource?.Stop();

    public override void OnPlaybackEnded() => AudioSource?.Stop();

    public override void OnPlaybackPositionModified(float ratio)
    {
        // The position is a share of the clip's length, so without a clip there is nothing to
        // reckon with.
        if (AudioSource is { } source && Alive(source.Clip))
        {
            // A ratio of 0.25 in a clip of 60 seconds gives 15; values outside 0 to 1 go to the
            // start or the end.
            source.Time = Maths.Clamp01(ratio) * source.Clip.Length;
        }
    }

    [AliveOrNull]
    protected virtual SoundSource GetAudioSource() => IfAlive(_audioSource);

    protected override void OnDestroyed()
    {
        // Uses the field and not the property, so a shared source that a subclass returns keeps
        // its clip when this target goes.
        if (Alive(_audioSource))
        {
            _audioSource.Clip = null;
        }
    }
}
