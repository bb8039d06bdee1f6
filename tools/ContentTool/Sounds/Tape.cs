using System;

namespace ContentTool.Sounds;

/// <summary>A sound in two channels, which grows as others are laid on it.</summary>
internal sealed class Tape
{
    public const int Rate = 48000;

    private float[] _left = [];
    private float[] _right = [];

    public int Length { get; private set; }

    public Span<float> Left => _left.AsSpan(0, Length);

    public Span<float> Right => _right.AsSpan(0, Length);

    /// <summary>Adds a sound. Pan goes from -1, left, to 1.</summary>
    public void Add(ReadOnlySpan<float> sound, double at, float loud = 1, float pan = 0)
    {
        var first = (int)Math.Round(at * Rate);
        if (first < 0)
        {
            sound = sound[Math.Min(-first, sound.Length)..];
            first = 0;
        }
        Reach(first + sound.Length);
        var angle = (pan + 1) * MathF.PI / 4;
        var left = loud * MathF.Sqrt(2) * MathF.Cos(angle);
        var right = loud * MathF.Sqrt(2) * MathF.Sin(angle);
        for (var i = 0; i < sound.Length; i++)
        {
            _left[first + i] += sound[i] * left;
            _right[first + i] += sound[i] * right;
        }
    }

    public void Add(Tape other, float loud = 1)
    {
        Reach(other.Length);
        for (var i = 0; i < other.Length; i++)
        {
            _left[i] += other._left[i] * loud;
            _right[i] += other._right[i] * loud;
        }
    }

    /// <summary>Cuts the sound off, or adds silence.</summary>
    public void SetLength(int samples)
    {
        Reach(samples);
        Length = samples;
    }

    /// <summary>Makes a loop of this length: what still rings after its end is added to its beginning.</summary>
    public void Fold(int samples)
    {
        Reach(samples);
        for (var i = samples; i < Length; i++)
        {
            _left[i % samples] += _left[i];
            _right[i % samples] += _right[i];
        }
        Length = samples;
    }

    /// <summary>Changes the loudness of each sample, the same for both channels.</summary>
    public void Shape(Func<int, float> loud)
    {
        for (var i = 0; i < Length; i++)
        {
            var factor = loud(i);
            _left[i] *= factor;
            _right[i] *= factor;
        }
    }

    public void Filter(Func<Filter> make)
    {
        make().Run(Left);
        make().Run(Right);
    }

    private void Reach(int samples)
    {
        if (samples > _left.Length)
        {
            var room = Math.Max(samples, _left.Length * 2);
            Array.Resize(ref _left, room);
            Array.Resize(ref _right, room);
        }
        if (samples > Length)
        {
            _left.AsSpan(Length, samples - Length).Clear();
            _right.AsSpan(Length, samples - Length).Clear();
            Length = samples;
        }
    }
}
