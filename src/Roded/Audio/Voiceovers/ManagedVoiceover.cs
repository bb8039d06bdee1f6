using System;
using Engine.Sound;
using Roded.Audio.Voiceovers.Assets;

namespace Roded.Audio.Voiceovers;

/// <summary>One line that was asked for, from the request to its end. Two of the same resource are equal.</summary>
public sealed class ManagedVoiceover
{
    public Action<VoiceoverResource> OnEnd { get; set; }
    public Action<VoiceoverResource> OnInterrupt { get; set; }
    public Action<VoiceoverResource> OnPause { get; set; }
    public Action<VoiceoverResource> OnResume { get; set; }
    public Action<VoiceoverResource> OnStart { get; set; }
    public Action<VoiceoverResource> OnIgnore { get; set; }

    /// <summary>A copy of its own.</summary>
    public VoiceoverResource Resource => null;

    public SoundSource AudioSource { get; set; }

    public bool IsPlaying => false;

    public bool IsForced => false;

    /// <summary>Seconds it has waited.</summary>
    public float DelayTime { get; set; }

    /// <summary>Seconds since it may not be heard again.</summary>
    public float DisableTime { get; set; }

    /// <summary>Seconds since it began.</summary>
    public float PlaybackTime { get; set; }
}
