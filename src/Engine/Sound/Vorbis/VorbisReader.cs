using System;
using System.Numerics;

namespace Engine.Sound.Vorbis;

/// <summary>Unpacks a sound packet by packet. It makes what it needs at the start, and nothing while it reads.</summary>
internal sealed class VorbisReader
{
    private readonly VorbisFile _file;
    private readonly CosineTransform _short;
    private readonly CosineTransform _long;
    private readonly Complex[] _work;
    private readonly int[] _classes;
    private readonly int[][] _heights;
    private readonly bool[] _isLoud;
    private readonly bool[] _isTold;
    private readonly float[] _shortSlope;
    private readonly float[] _longSlope;
    private readonly float[] _samples;

    // The block at hand and the one before, of each channel: half as many numbers as the block has samples,
    // as the others mirror them.
    private float[][] _block;
    private float[][] _before;
    private int _lengthBefore;
    private int _next;
    private int _skipped;

    public VorbisReader(VorbisFile file)
    {
        _file = file;
        _short = new CosineTransform(file.ShortBlock / 2);
        _long = new CosineTransform(file.LongBlock / 2);
        _work = new Complex[file.LongBlock / 4];
        _classes = new int[file.ClassRoom];
        _isLoud = new bool[file.Channels];
        _isTold = new bool[file.Channels];
        _samples = new float[file.LongBlock / 2 * file.Channels];
        _shortSlope = MakeSlope(file.ShortBlock / 2);
        _longSlope = MakeSlope(file.LongBlock / 2);
        _heights = MakeEach<int>(file.Channels, Floor.MostPoints);
        _block = MakeEach<float>(file.Channels, file.LongBlock / 2);
        _before = MakeEach<float>(file.Channels, file.LongBlock / 2);
    }

    /// <summary>Moves to a sample of each channel.</summary>
    public void Seek(int sample)
    {
        var packet = _file.Find(sample);
        // Each needs the one before it.
        _next = Math.Max(0, packet - 1);
        _lengthBefore = 0;
        _skipped = sample - _file.FirstSampleOf(packet);
    }

    /// <summary>The next samples, the channels in turn; none at the end. They stay until the next call.</summary>
    public ArraySegment<float> Read()
    {
        while (_next < _file.PacketCount)
        {
            var first = _file.FirstSampleOf(_next);
            var length = Unpack(_next++) / 2;
            var (before, count) = (_lengthBefore, 0);
            if (before > 0)
            {
                count = Math.Min((before + length) / 2, _file.Samples - first);
                for (var channel = 0; channel < _file.Channels; channel++)
                {
                    Join(_before[channel], before, _block[channel], length, channel, count);
                }
            }
            (_block, _before, _lengthBefore) = (_before, _block, length);
            if (count > _skipped)
            {
                var skipped = _skipped;
                _skipped = 0;
                return new ArraySegment<float>(_samples, skipped * _file.Channels, (count - skipped) * _file.Channels);
            }
        }
        return [];
    }

    private static T[][] MakeEach<T>(int channels, int length)
    {
        var each = new T[channels][];
        for (var i = 0; i < channels; i++)
        {
            each[i] = new T[length];
        }
        return each;
    }

    // How a block fades in; its mirror image fades the one before out, and the squares of both add up to 1.
    private static float[] MakeSlope(int length)
    {
        var slope = new float[length];
        for (var i = 0; i < length; i++)
        {
            var sine = Math.Sin((i + 0.5) / length * Math.PI / 2);
            slope[i] = (float)Math.Sin(Math.PI / 2 * sine * sine);
        }
        return slope;
    }

    // Gives the length of the block.
    private int Unpack(int packet)
    {
        var bits = _file.Open(packet, out var mode);
        var length = mode.Block / 2;
        for (var channel = 0; channel < _block.Length; channel++)
        {
            Array.Clear(_block[channel], 0, length);
            _isTold[channel] = _isLoud[channel] = mode.Floors[channel].Read(ref bits, _heights[channel]);
        }
        foreach (var (louder, difference) in mode.Pairs)
        {
            _isTold[louder] = _isTold[difference] = _isTold[louder] || _isTold[difference];
        }
        foreach (var (residue, channels) in mode.Residues)
        {
            residue.Read(ref bits, _block, channels, _isTold, length, _classes);
        }
        for (var i = mode.Pairs.Length - 1; i >= 0; i--)
        {
            Part(_block[mode.Pairs[i].Louder].AsSpan(0, length), _block[mode.Pairs[i].Difference]);
        }
        for (var channel = 0; channel < _block.Length; channel++)
        {
            var spectrum = _block[channel].AsSpan(0, length);
            if (_isLoud[channel])
            {
                mode.Floors[channel].Shape(_heights[channel], spectrum);
                (mode.IsLong ? _long : _short).Run(spectrum, _work);
            }
            else
            {
                spectrum.Clear();
            }
        }
        return mode.Block;
    }

    // The sign of the difference tells which of the two channels is the louder one.
    private static void Part(Span<float> louder, Span<float> difference)
    {
        for (var i = 0; i < louder.Length; i++)
        {
            var (loud, apart) = (louder[i], difference[i]);
            var other = loud > 0 ? loud - MathF.Abs(apart) : loud + MathF.Abs(apart);
            (louder[i], difference[i]) = apart > 0 ? (loud, other) : (other, loud);
        }
    }

    // Fades from one block to the next, from the middle of the one to the middle of the other.
    private void Join(float[] before, int lengthBefore, float[] block, int length, int channel, int count)
    {
        var slope = Math.Min(lengthBefore, length) < _longSlope.Length ? _shortSlope : _longSlope;
        var begin = (lengthBefore - slope.Length) / 2;
        for (var i = 0; i < count; i++)
        {
            var at = i - begin;
            var sample = 0f;
            if (at < slope.Length)
            {
                var place = i < lengthBefore / 2 ? (lengthBefore / 2) - 1 - i : i - (lengthBefore / 2);
                sample -= before[place] * (at < 0 ? 1 : slope[^(at + 1)]);
            }
            if (at >= 0)
            {
                var place = i - ((lengthBefore - length) / 2);
                sample += (place < length / 2 ? block[place + (length / 2)] : -block[(length * 3 / 2) - 1 - place]) * (at < slope.Length ? slope[at] : 1);
            }
            _samples[(i * _block.Length) + channel] = sample;
        }
    }
}
