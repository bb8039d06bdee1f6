/*
 * Lays typed fields over the 48 bytes of one time message. A new request has its mode, version and
 * leap indicator packed into the first byte and zeros elsewhere. NtpClientRequest sends Bytes,
 * receives the answer into the same array, and then reads the mode, leap indicator, stratum and
 * transmit timestamp from it. The struct holds just a reference to that array, so copies of it
 * share their content.
 */
using System;
using System.Buffers.Binary;

namespace Roded.Ntp;

public enum LeapSecondIndicator
{
    NoWarning = 0,
    PlusOneSecond = 1,
    MinusOneSecond = 2,
    Reserved = 3,
}

public enum NtpVersion
{
    Unspecified = 0,
    V1 = 1,
    V2 = 2,
    V3 = 3,
    V4 = 4,
}

public enum NtpMode
{
    Reserved = 0,
    SymmetricActive = 1,
    SymmetricPassive = 2,
    Client = 3,
    Server = 4,
    Broadcast = 5,
    NtpControlMessage = 6,
    ReservedForPrivateUse = 7,
}

/// <summary>The message that asks a time server for the time, and its answer (RFC 5905). Times are milliseconds since 1900.</summary>
public readonly struct NtpDatagram
{
    public const int Length = 48;

    private readonly byte[] _bytes;

    public NtpDatagram(NtpMode mode, NtpVersion version, LeapSecondIndicator leapIndicator)
    {
        // The array must exist before the three fields are set, since their setters write into it.
        // Client, V4 and NoWarning make the first byte 4 << 3 | 3 = 35.
        _bytes = new byte[Length];
        (CurrentMode, CurrentVersion, LeapIndicator) = (mode, version, leapIndicator);
    }

    /// <summary>Reads and writes these bytes, not a copy.</summary>
    public NtpDatagram(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        if (bytes.Length != Length)
        {
            throw new ArgumentException($"There must be {Length} bytes.", nameof(bytes));
        }
        _bytes = bytes;
    }

    public byte[] Bytes => _bytes;

    public LeapSecondIndicator LeapIndicator
    {
        get => (LeapSecondIndicator)GetBits(6, 0b11);
        set => SetBits(6, 0b11, (int)value);
    }

    public NtpVersion CurrentVersion
    {
        get => (NtpVersion)GetBits(3, 0b111);
        set => SetBits(3, 0b111, (int)value);
    }

    public NtpMode CurrentMode
    {
        get => (NtpMode)GetBits(0, 0b111);
        set => SetBits(0, 0b111, (int)value);
    }

    /// <summary>How many servers away the exact clock is.</summary>
    public byte Stratum
    {
        get => _bytes[1];
        set => _bytes[1] = value;
    }

    /// <summary>As a power of two, in seconds.</summary>
    public sbyte Poll
    {
        get => (sbyte)_bytes[2];
        set => _bytes[2] = (byte)value;
    }

    /// <summary>As a power of two, in seconds.</summary>
    public sbyte Precision
    {
        get => (sbyte)_bytes[3];
        set => _bytes[3] = (byte)value;
    }

    public int RootDelay => BinaryPrimitives.ReadInt32BigEndian(_bytes.AsSpan(4));

    public int RootDispersion => BinaryPrimitives.ReadInt32BigEndian(_bytes.AsSpan(8));

    public int ReferenceID => BinaryPrimitives.ReadInt32BigEndian(_bytes.AsSpan(12));

    public ulong ReferenceTimestamp => ToTimestamp(_bytes, 16);

    public ulong OriginTimestamp => ToTimestamp(_bytes, 24);

    public ulong ReceiveTimestamp => ToTimestamp(_bytes, 32);

    public ulong TransmitTimestamp => ToTimestamp(_bytes, 40);

    /// <summary>From whole seconds and a fraction of 32 bits each.</summary>
    public static ulong ToTimestamp(byte[] data, int offset)
    {
        ArgumentNullException.ThrowIfNull(data);
        // Eight bytes are read, so 40 is the last offset that fits in 48 bytes; an array shorter
        // than 8 has none.
        if (offset < 0 || offset > data.Length - 8)
        {
            throw new ArgumentOutOfRangeException(nameof(offset));
        }
        ulong seconds = BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset));
        ulong fraction = BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset + 4));
        // The product is taken in 64 bits before the shift, so it can't overflow, and parts of a
        // millisecond are cut off. One second and a fraction of 0x80000000 give 1000 + 500 = 1500.
        return seconds * 1000 + (fraction * 1000 >> 32);
    }

    private int GetBits(int shift, int mask) => _bytes[0] >> shift & mask;

    /// <summary>
    /// Clears the field's own bits and keeps its neighbours; bits of the value beyond the mask are
    /// dropped, so they can't spill over.
    /// </summary>
    private void SetBits(int shift, int mask, int value) => _bytes[0] = (byte)(_bytes[0] & ~(mask << shift) | (value & mask) << shift);
}
