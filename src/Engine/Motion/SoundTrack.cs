/*
 * Lets a timeline cue drive the SoundSource bound to it: the cue holds the settings, and each Part
 * it creates fetches the source on start and passes pause, resume and stop on to it.
 */
using Engine.Sound;

namespace Engine.Motion;

/// <summary>A sound at a moment. One that loops ends with its clip, any other when it is over.</summary>
public sealed class SoundCue : TimelineClip
{
    public SoundClip? Sound;

    public float Volume = 1;

    public bool IsLooping;

    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new Part(this);

    private sealed class Part(SoundCue cue) : TimelineBehaviour
    {
        private SoundSource? _source;

        protected internal override void OnStarted()
        {
            _source = GetBound<SoundSource>();
            if (!Alive(_source) || !Alive(cue.Sound))
            {
                return;
            }
            // A single sound is handed over together with its volume. A loop instead overwrites
            // the source's own Clip, Volume and IsLooping before Play.
            if (!cue.IsLooping)
            {
                _source.PlayOnce(cue.Sound, cue.Volume);
                return;
            }
            (_source.Clip, _source.Volume, _source.IsLooping) = (cue.Sound, cue.Volume, true);
            _source.Play();
        }

        /// <summary>
        /// IfAlive and the null check cover a source that was not found at the start or has gone
        /// since.
        /// </summary>
        protected internal override void OnPaused() => IfAlive(_source)?.Pause();

        protected internal override void OnResumed() => IfAlive(_source)?.Resume();

        protected internal override void OnStopped()
        {
            if (cue.IsLooping)
            {
                IfAlive(_source)?.Stop();
            }
        }
    }
}

/// <summary>Plays sounds through a source.</summary>
public sealed class SoundTrack : TimelineTrack<SoundCue>;
