using System;
using Engine.Sound.Vorbis;

namespace Engine.Sound;

/// <summary>Hands out a clip's samples one after another, for one voice.</summary>
internal abstract class ClipReader(SoundClip clip)
{
    public SoundClip Clip { get; } = clip;

    /// <summary>Moves to a sample of each channel.</summary>
    public abstract void Seek(int sample);

    /// <summary>The next sample, left and right; false at the end.</summary>
    public abstract bool Read(out float left, out float right);
}

/// <summary>Reads a clip that is in memory as it is.</summary>
internal sealed class UnpackedReader(SoundClip clip, short[] samples) : ClipReader(clip)
{
    private int _at;

    public override void Seek(int sample) => _at = Math.Clamp(sample, 0, Clip.Samples) * Clip.Channels;

    public override bool Read(out float left, out float right)
    {
        if (_at >= samples.Length)
        {
            left = right = 0;
            return false;
        }
        left = samples[_at] * (1f / short.MaxValue);
        right = Clip.Channels == 2 ? samples[_at + 1] * (1f / short.MaxValue) : left;
        _at += Clip.Channels;
        return true;
    }
}

/// <summary>Unpacks a long clip bit by bit.</summary>
internal sealed class PackedReader(SoundClip clip, VorbisFile packed) : ClipReader(clip)
{
    private readonly VorbisReader _reader = new(packed);
    private ArraySegment<float> _samples;
    private int _at;

    public override void Seek(int sample)
    {
        _reader.Seek(Math.Clamp(sample, 0, Clip.Samples));
        (_samples, _at) = ([], 0);
    }

    public override bool Read(out float left, out float right)
    {
        if (_at >= _samples.Count)
        {
            (_samples, _at) = (_reader.Read(), 0);
            if (_samples.Count == 0)
            {
                left = right = 0;
                return false;
            }
        }
        left = _samples[_at];
        right = Clip.Channels == 2 ? _samples[_at + 1] : left;
        _at += Clip.Channels;
        return true;
    }
}
