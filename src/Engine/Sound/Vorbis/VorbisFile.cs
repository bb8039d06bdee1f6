using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Engine.Sound.Vorbis;

/// <summary>An Ogg file with Vorbis sound, ready to be unpacked by any number of readers at once.</summary>
internal sealed class VorbisFile
{
    private const int HeaderCount = 3;
    private const int PageHead = 27;

    // The packets alone, one after another.
    private readonly byte[] _bytes;
    private readonly List<Packet> _packets = [];
    private readonly Mode[] _modes;

    private readonly record struct Packet(int Begin, int End, int FirstSample);

    /// <summary>How a packet is packed. Long blocks are for tones, short ones for beats.</summary>
    /// <param name="Block">How many samples it spans; half of them belong to its neighbours too.</param>
    /// <param name="Floors">For each channel.</param>
    /// <param name="Residues">With the channels that each tells.</param>
    /// <param name="Pairs">Channels that are told as the louder one and the difference.</param>
    public sealed record Mode(bool IsLong, int Block, Floor[] Floors, (Residue Residue, int[] Channels)[] Residues, (int Louder, int Difference)[] Pairs);

    /// <summary>Throws an <see cref="InvalidDataException"/> or runs out of a list where the file is no such sound.</summary>
    public VorbisFile(byte[] file)
    {
        _bytes = new byte[file.Length];
        var (ends, length) = ReadPages(file);
        if (ends.Count < HeaderCount)
        {
            throw new InvalidDataException("There is no sound in this file.");
        }

        var facts = Header(1, 0, ends[0]);
        if (facts.Read(32) != 0)
        {
            throw new InvalidDataException("This sound is of an unknown version.");
        }
        (Channels, Frequency) = (facts.Read(8), facts.Read(32));
        // How many bits a second there are to expect.
        _ = (facts.Read(32), facts.Read(32), facts.Read(32));
        (ShortBlock, LongBlock) = (1 << facts.Read(4), 1 << facts.Read(4));
        if (Channels == 0 || Frequency <= 0 || ShortBlock < 64 || LongBlock < ShortBlock || LongBlock > 8192)
        {
            throw new InvalidDataException("This sound has no possible form.");
        }

        var setup = Header(5, ends[1], ends[2]);
        _modes = ReadModes(ref setup);
        var total = ListPackets(ends);
        if (total == 0)
        {
            throw Broken("body");
        }
        Samples = length < 0 ? total : (int)Math.Min(length, total);
    }

    public int Channels { get; }

    public int Frequency { get; }

    /// <summary>Of each channel.</summary>
    public int Samples { get; }

    public int ShortBlock { get; }

    public int LongBlock { get; }

    public int PacketCount => _packets.Count;

    /// <summary>The most that a packet needs to remember the classes of its parts.</summary>
    public int ClassRoom { get; private set; }

    public int FirstSampleOf(int packet) => _packets[packet].FirstSample;

    public BitReader Open(int packet, out Mode mode)
    {
        var bits = new BitReader(_bytes.AsSpan(_packets[packet].Begin, _packets[packet].End - _packets[packet].Begin));
        mode = ReadMode(ref bits)!;
        if (mode.IsLong)
        {
            // Whether its neighbours are long, which their own modes tell too.
            bits.Read(2);
        }
        return bits;
    }

    /// <summary>The packet that a sample comes out of.</summary>
    public int Find(int sample)
    {
        int low = 0, high = _packets.Count;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            (low, high) = _packets[middle].FirstSample <= sample ? (middle, high) : (low, middle);
        }
        return low;
    }

    private static InvalidDataException Broken(string what) => new($"The sound's {what} can't be read.");

    // Takes the pages apart, whose borders lie anywhere in the packets. Gives the packets' ends and the length in samples, -1 for unknown.
    private (List<int> Ends, long Length) ReadPages(byte[] file)
    {
        var ends = new List<int>();
        var length = -1L;
        var count = 0;
        for (var at = 0; at + PageHead <= file.Length && file.AsSpan(at, 4).SequenceEqual("OggS"u8);)
        {
            var sizes = file.AsSpan(at + PageHead, file[at + 26]);
            var isOurs = file.AsSpan(at + 14, 4).SequenceEqual(file.AsSpan(14, 4));
            var time = BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(at + 6));
            length = isOurs && time >= 0 ? time : length;
            at += PageHead + sizes.Length;
            foreach (var size in sizes)
            {
                if (isOurs)
                {
                    file.AsSpan(at, size).CopyTo(_bytes.AsSpan(count));
                    count += size;
                    if (size < byte.MaxValue)
                    {
                        ends.Add(count);
                    }
                }
                at += size;
            }
        }
        return (ends, length);
    }

    private BitReader Header(int kind, int begin, int end)
    {
        var header = _bytes.AsSpan(begin, end - begin);
        if (header.Length < 7 || header[0] != kind || !header[1..7].SequenceEqual("vorbis"u8))
        {
            throw Broken("header");
        }
        return new BitReader(header[7..]);
    }

    // Gives the number of samples.
    private int ListPackets(List<int> ends)
    {
        var sample = 0;
        var before = 0;
        for (var i = HeaderCount; i < ends.Count; i++)
        {
            var bits = new BitReader(_bytes.AsSpan(ends[i - 1], ends[i] - ends[i - 1]));
            if (ReadMode(ref bits) is not { } mode)
            {
                continue;
            }
            // The first one only begins what the second completes.
            _packets.Add(new Packet(ends[i - 1], ends[i], sample));
            sample += before == 0 ? 0 : (before + mode.Block) / 4;
            before = mode.Block;
        }
        return sample;
    }

    // Null for what is no sound.
    private Mode? ReadMode(ref BitReader bits)
    {
        var isOther = bits.ReadFlag();
        var mode = bits.Read(Codebook.BitsOf(_modes.Length - 1));
        return isOther || bits.IsPastEnd || mode >= _modes.Length ? null : _modes[mode];
    }

    private Mode[] ReadModes(ref BitReader bits)
    {
        var books = new Codebook[bits.Read(8) + 1];
        for (var i = 0; i < books.Length; i++)
        {
            books[i] = new Codebook(ref bits);
        }
        for (var i = bits.Read(6); i >= 0; i--)
        {
            // Left free for something that never came.
            bits.Read(16);
        }
        var floors = new Floor[bits.Read(6) + 1];
        for (var i = 0; i < floors.Length; i++)
        {
            floors[i] = bits.Read(16) == 1 ? new Floor(ref bits, books) : throw Broken("floor");
        }
        var residues = new Residue[bits.Read(6) + 1];
        for (var i = 0; i < residues.Length; i++)
        {
            residues[i] = new Residue(ref bits, books);
            ClassRoom = Math.Max(ClassRoom, residues[i].ClassRoom(Channels, LongBlock / 2));
        }
        var mappings = new Mode[bits.Read(6) + 1];
        for (var i = 0; i < mappings.Length; i++)
        {
            mappings[i] = bits.Read(16) == 0 ? ReadMapping(ref bits, floors, residues) : throw Broken("mapping");
        }
        var modes = new Mode[bits.Read(6) + 1];
        for (var i = 0; i < modes.Length; i++)
        {
            var isLong = bits.ReadFlag();
            modes[i] = bits.Read(32) == 0 ? mappings[bits.Read(8)] with { IsLong = isLong, Block = isLong ? LongBlock : ShortBlock } : throw Broken("mode");
        }
        return bits.ReadFlag() ? modes : throw Broken("setup");
    }

    // A mode that doesn't know its length yet.
    private Mode ReadMapping(ref BitReader bits, Floor[] floors, Residue[] residues)
    {
        var parts = bits.ReadFlag() ? bits.Read(4) + 1 : 1;
        var pairs = new (int Louder, int Difference)[bits.ReadFlag() ? bits.Read(8) + 1 : 0];
        var size = Codebook.BitsOf(Channels - 1);
        for (var i = 0; i < pairs.Length; i++)
        {
            pairs[i] = (bits.Read(size), bits.Read(size));
            if (pairs[i].Louder == pairs[i].Difference || Math.Max(pairs[i].Louder, pairs[i].Difference) >= Channels)
            {
                throw Broken("mapping");
            }
        }
        bits.Read(2);
        var partOf = new int[Channels];
        for (var i = 0; i < Channels && parts > 1; i++)
        {
            partOf[i] = bits.Read(4);
        }
        var floorOf = new Floor[parts];
        var told = new (Residue Residue, int[] Channels)[parts];
        for (var i = 0; i < parts; i++)
        {
            bits.Read(8);
            floorOf[i] = floors[bits.Read(8)];
            var part = i;
            told[i] = (residues[bits.Read(8)], [.. Enumerable.Range(0, Channels).Where(channel => partOf[channel] == part)]);
        }
        return new Mode(false, 0, Array.ConvertAll(partOf, part => floorOf[part]), told, pairs);
    }
}
