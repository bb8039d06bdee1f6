using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>What a line must have to break into another.</summary>
public enum VoiceoverInterruptPriority
{
    Default = 0,
    VeryLow = -2000,
    Low = -1000,
    Medium = 0,
    High = 1000,
    VeryHigh = 2000,
}

/// <summary>Something to say, and how it gets along with what is being said. Two that agree in that and in their name are the same line.</summary>
public abstract class VoiceoverResource : DataAsset
{
    public string ResourceName;

    public string Name => ResourceName;

    /// <summary>The language, when it isn't the player's.</summary>
    public string LocaleOverride { get; set; }

    [Authored]
    public virtual int Priority { get; set; }

    /// <summary>What would be heard now, or null.</summary>
    [AliveOrNull]
    public virtual SoundClip AudioClip => GetAudioClip();

    /// <summary>May break into any line.</summary>
    [Authored]
    public virtual bool IsForced { get; set; }

    /// <summary>Waits for the line that plays, instead of being left out.</summary>
    [Authored]
    public virtual bool IsQueueable { get; set; }

    /// <summary>Seconds before it.</summary>
    [Authored]
    public virtual float DelayDuration { get; set; }

    /// <summary>Seconds after it in which it may not be heard again.</summary>
    [Authored]
    public virtual float DisableDuration { get; set; }

    /// <summary>In seconds.</summary>
    public virtual float PlaybackDuration { get; set; }

    /// <summary>Seconds of silence after it.</summary>
    [Authored]
    public virtual float PostPlaybackDelayDuration { get; set; }

    /// <summary>Back to how it was before it was first played.</summary>
    public virtual void Reset()
    {
    }

    public abstract void OnEnded();

    public abstract void OnStarted();

    [AliveOrNull]
    protected abstract SoundClip GetAudioClip();
}
