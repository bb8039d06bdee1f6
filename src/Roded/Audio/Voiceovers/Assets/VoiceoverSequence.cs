using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>Several lines, one after the other.</summary>
public sealed class VoiceoverSequence : VoiceoverResourceCollection
{
    public int CurrentIndex { get; set; }

    public VoiceoverResource First => null;

    public VoiceoverResource Last => null;

    public bool IsCurrentFirst => true;

    public bool IsCurrentLast => true;

    [Authored]
    public bool IsLooping { get; set; }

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
