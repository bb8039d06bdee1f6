using System;

namespace Engine.Sound;

/// <summary>Reads a clip's samples one after another, for one voice.</summary>
internal sealed class ClipReader(SoundClip clip)
{
    private int _at;
    private ReadOnlyMemory<short> _ready;

    public SoundClip Clip { get; } = clip;

    /// <summary>Whether a sample and the one after it are unpacked.</summary>
    public bool Has(int sample) => Clip.Has((Math.Clamp(sample, 0, Clip.Samples) + 2) * Clip.Channels);

    /// <summary>Moves to a sample of each channel.</summary>
    public void Seek(int sample) => _at = Math.Clamp(sample, 0, Clip.Samples) * Clip.Channels;

    /// <summary>The next sample, left and right; false at the end.</summary>
    public bool Read(out float left, out float right)
    {
        if (_at >= _ready.Length)
        {
            _ready = Clip.WaitFor(_at + Clip.Channels);
            if (_at >= _ready.Length)
            {
                left = right = 0;
                return false;
            }
        }
        var samples = _ready.Span;
        left = samples[_at] * (1f / short.MaxValue);
        right = Clip.Channels == 2 ? samples[_at + 1] * (1f / short.MaxValue) : left;
        _at += Clip.Channels;
        return true;
    }
}
