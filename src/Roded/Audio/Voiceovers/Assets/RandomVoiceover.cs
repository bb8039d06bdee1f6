using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>What may not be heard again for a while.</summary>
public enum DisableDurationMode
{
    Default = 0,
    All = 0,

    /// <summary>Only the line that was picked.</summary>
    Individual = 1,
}

public enum RandomVoiceoverMode
{
    Default = 0,

    /// <summary>Each line once.</summary>
    Exhaustive = 0,

    /// <summary>Never the same twice in a row.</summary>
    PreviousExcluded = 1,

    PreviousIncluded = 2,
}

/// <summary>One of several lines, another each time.</summary>
public class RandomVoiceover : VoiceoverResourceCollection
{
    [Authored]
    public DisableDurationMode DisableMode { get; set; }

    [Authored]
    public RandomVoiceoverMode RandomMode { get; set; }

    public override void OnEnded()
    {
    }

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip() => null;

    protected override VoiceoverResource GetNextVoiceover() => null;

    protected override VoiceoverResource GetPreviousVoiceover() => null;
}
