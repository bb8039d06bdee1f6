using System;

namespace Engine.Sound.Vorbis;

/// <summary>Reads numbers of any length from a packet, lowest bit first. Past its end there are only zeros.</summary>
internal ref struct BitReader(ReadOnlySpan<byte> bytes)
{
    private readonly ReadOnlySpan<byte> _bytes = bytes;
    private ulong _next;
    private int _count;
    private int _at;

    public bool IsPastEnd { get; private set; }

    public bool ReadFlag() => Read(1) != 0;

    /// <param name="count">Up to 32.</param>
    public int Read(int count)
    {
        var value = Peek(count);
        Skip(count);
        return value;
    }

    public int Peek(int count)
    {
        if (_count < count)
        {
            while (_count <= 56 && _at < _bytes.Length)
            {
                _next |= (ulong)_bytes[_at++] << _count;
                _count += 8;
            }
        }
        return (int)(_next & ((1UL << count) - 1));
    }

    /// <summary>Only over what was peeked at.</summary>
    public void Skip(int count)
    {
        if (count > _count)
        {
            IsPastEnd = true;
            (_next, _count) = (0, 0);
            return;
        }
        _next >>= count;
        _count -= count;
    }
}
