using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>Several lines, one after the other.</summary>
public sealed class VoiceoverSequence : VoiceoverResourceCollection
{
    private int _currentIndex;

    [AliveOrNull]
    public override VoiceoverResource Current
    {
        get => At(_currentIndex);
        set => CurrentIndex = Voiceovers.IndexOf(value);
    }

    /// <summary>An index outside the sequence changes nothing.</summary>
    public int CurrentIndex
    {
        get => _currentIndex;
        set
        {
            if (value >= 0 && value < Voiceovers.Count)
            {
                _currentIndex = value;
                CurrentVoiceover = Voiceovers[value];
            }
        }
    }

    [AliveOrNull]
    public VoiceoverResource First => At(0);

    [AliveOrNull]
    public VoiceoverResource Last => At(Voiceovers.Count - 1);

    public bool IsCurrentFirst => Current == First;

    public bool IsCurrentLast => Current == Last;

    /// <summary>Whether the first line follows the last. If the whole sequence is played, it still ends after the last line.</summary>
    [Authored]
    public bool IsLooping { get; set; }

    public override void Reset()
    {
        base.Reset();
        _currentIndex = 0;
        CurrentVoiceover = First;
    }

    public override bool Equals(VoiceoverResource other) => base.Equals(other) && other is VoiceoverSequence sequence && IsLooping == sequence.IsLooping;

    public override void OnEnded()
    {
    }

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip() => Current?.AudioClip;

    protected override float GetPlaybackDuration() => Current?.PlaybackDuration ?? 0;

    protected override VoiceoverResource GetNextVoiceover() => At(_currentIndex + 1, Voiceovers.Count);

    protected override VoiceoverResource GetPreviousVoiceover() => At(_currentIndex - 1, Voiceovers.Count);

    // In a looping sequence, an index beyond one end counts on from the other.
    [AliveOrNull]
    private VoiceoverResource At(int index, int round = 0)
    {
        index = IsLooping && round > 0 ? (index + round) % round : index;
        return index >= 0 && index < Voiceovers.Count ? IfAlive(Voiceovers[index]) : null;
    }
}
