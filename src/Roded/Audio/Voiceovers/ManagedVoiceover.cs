using System;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio.Voiceovers.Assets;

namespace Roded.Audio.Voiceovers;

/// <summary>A line that was asked for, from the request to its end. Two are equal when their resources are.</summary>
public sealed class ManagedVoiceover(VoiceoverResource copy) : IEquatable<ManagedVoiceover>
{
    public Action<VoiceoverResource> OnEnd { get; set; }
    public Action<VoiceoverResource> OnInterrupt { get; set; }
    public Action<VoiceoverResource> OnPause { get; set; }
    public Action<VoiceoverResource> OnResume { get; set; }
    public Action<VoiceoverResource> OnStart { get; set; }
    public Action<VoiceoverResource> OnIgnore { get; set; }

    /// <summary>A copy of what was asked for.</summary>
    public VoiceoverResource Resource { get; } = copy;

    public SoundSource AudioSource { get; set; }

    /// <summary>Whether it belongs to a screen over the paused game.</summary>
    public bool IsHeardInPause { get; set; }

    public bool IsPlaying => Alive(AudioSource) && AudioSource.IsPlaying;

    /// <summary>Whether the line has begun, and wasn't left out.</summary>
    public bool IsHeard { get; private set; }

    public bool IsForced => Resource.IsForced;

    public float DelayDuration => Resource.DelayDuration;

    public float DisableDuration => Resource.DisableDuration;

    public float PlaybackDuration => Resource.PlaybackDuration;

    public float PostPlaybackDelayDuration => Resource.PostPlaybackDelayDuration;

    /// <summary>Seconds it has waited.</summary>
    public float DelayTime { get; set; }

    /// <summary>Seconds since its end, and below 0 before that. For a while after its end the line isn't said again.</summary>
    public float DisableTime { get; set; }

    /// <summary>Seconds since it began.</summary>
    public float PlaybackTime { get; set; }

    public bool Equals(ManagedVoiceover other) => other is not null && Resource == other.Resource;

    public override bool Equals(object other) => Equals(other as ManagedVoiceover);

    public override int GetHashCode() => Resource.GetHashCode();

    public void Reset() => DelayTime = DisableTime = PlaybackTime = 0;

    public void ClearCallbacks() => OnEnd = OnInterrupt = OnPause = OnResume = OnStart = OnIgnore = null;

    /// <summary>Starts exactly with the next sample that is mixed.</summary>
    public void Play()
    {
        if (!Alive(AudioSource) || Resource.AudioClip is not { } clip)
        {
            return;
        }
        var audio = AudioManager.Existing;
        AudioSource.Clip = clip;
        AudioSource.IsLooping = false;
        // Speech that is switched off meanwhile goes on to its end; the next line is silent.
        AudioSource.Volume = !Alive(audio) || audio.IsVOEnabled ? 1 : 0;
        IsHeard = true;
        AudioSource.PlayAt(Mixer.Clock + 1.0 / Mixer.Frequency);
    }

    public void Stop() => IfAlive(AudioSource)?.Stop();

    public void Pause()
    {
        IfAlive(AudioSource)?.Pause();
        Guard.Raise(OnPause, Resource);
    }

    public void Resume()
    {
        IfAlive(AudioSource)?.Resume();
        Guard.Raise(OnResume, Resource);
    }
}
