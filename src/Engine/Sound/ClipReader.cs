using System;
using System.IO;
using NVorbis;

namespace Engine.Sound;

/// <summary>Hands out a clip's samples one after another, for one voice.</summary>
internal abstract class ClipReader(SoundClip clip) : IDisposable
{
    public SoundClip Clip { get; } = clip;

    /// <summary>Moves to a sample of each channel.</summary>
    public abstract void Seek(int sample);

    /// <summary>The next sample, left and right; false at the end.</summary>
    public abstract bool Read(out float left, out float right);

    public virtual void Dispose()
    {
    }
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
internal sealed class PackedReader : ClipReader
{
    private readonly byte[] _packed;
    private readonly float[] _block;
    private VorbisReader _reader;
    private bool _isAtStart = true;
    private int _at;
    private int _count;

    public PackedReader(SoundClip clip, byte[] packed) : base(clip)
    {
        _packed = packed;
        _reader = new VorbisReader(new MemoryStream(packed));
        _block = new float[4096 * clip.Channels];
    }

    public override void Seek(int sample)
    {
        _at = _count = 0;
        if (sample <= 0)
        {
            // The reader can't look for the start of a file with a single page, but every new one is there.
            if (!_isAtStart)
            {
                _reader.Dispose();
                _reader = new VorbisReader(new MemoryStream(_packed));
                _isAtStart = true;
            }
            return;
        }
        if (_isAtStart)
        {
            // It only finds its way in pages that it knows.
            _reader.ReadSamples(_block, 0, _block.Length);
            _isAtStart = false;
        }
        _reader.SeekTo(Math.Min(sample, Math.Max(0, Clip.Samples - 1)));
    }

    public override bool Read(out float left, out float right)
    {
        if (_at >= _count)
        {
            _at = 0;
            _count = _reader.ReadSamples(_block, 0, _block.Length);
            _isAtStart = false;
            if (_count <= 0)
            {
                left = right = 0;
                return false;
            }
        }
        left = _block[_at];
        right = Clip.Channels == 2 ? _block[_at + 1] : left;
        _at += Clip.Channels;
        return true;
    }

    public override void Dispose() => _reader.Dispose();
}
