using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using Engine.Sound;

namespace Engine.Films;

/// <summary>Takes packed sound out of an Ogg file for a film, and makes one of a film's sound, which is heard like any other.</summary>
internal static class VorbisTrack
{
    private const int Heads = 3;
    private const int PageHead = 27;
    private const int FullPart = 255;

    /// <summary>The three headers in the form for films, and all packets with their times.</summary>
    public static (FilmTrack Track, List<(double Time, byte[] Packet)> Packets) Split(byte[] ogg)
    {
        var (samples, channels, frequency, _) = OggHeader.Read(ogg);
        var reader = new OggPackets();
        reader.Begin(ogg);
        var packets = new List<byte[]>();
        while (reader.GetNextPacket() is not null)
        {
            packets.Add(reader.Take());
        }
        if (packets.Count <= Heads)
        {
            throw new InvalidDataException("This sound has nothing to hear.");
        }
        var heads = new List<byte> { Heads - 1 };
        for (var i = 0; i < Heads - 1; i++)
        {
            var left = packets[i].Length;
            for (; left >= FullPart; left -= FullPart)
            {
                heads.Add(FullPart);
            }
            heads.Add((byte)left);
        }
        packets[..Heads].ForEach(heads.AddRange);
        // Players use the length of each packet. The times only help to find a position.
        var length = (double)samples / frequency / (packets.Count - Heads);
        var all = new List<(double, byte[])>();
        for (var i = Heads; i < packets.Count; i++)
        {
            all.Add(((i - Heads) * length, packets[i]));
        }
        return (new FilmTrack { Codec = FilmTrack.Vorbis, Channels = channels, Frequency = frequency, BlockLength = length, Heads = [.. heads] }, all);
    }

    /// <param name="length">How long it is, in seconds.</param>
    public static byte[] Join(Stream film, FilmTrack track, double length)
    {
        var ogg = new MemoryStream();
        var page = 0;
        foreach (var head in ReadHeads(track.Heads))
        {
            AddPage(ogg, head, page++, 0, isLast: false);
        }
        for (var i = 0; i < track.Blocks.Count; i++)
        {
            var block = track.Blocks[i];
            if (block.Size >= FullPart * FullPart)
            {
                throw new InvalidDataException("The sound of this film is damaged.");
            }
            var packet = new byte[block.Size];
            film.Position = block.At;
            film.ReadAtLeast(packet, packet.Length, throwOnEndOfStream: false);
            var isLast = i == track.Blocks.Count - 1;
            AddPage(ogg, packet, page++, isLast ? (long)Math.Round(length * track.Frequency) : -1, isLast);
        }
        return ogg.ToArray();
    }

    private static List<byte[]> ReadHeads(byte[] heads)
    {
        var all = new List<byte[]>();
        if (heads.Length == 0 || heads[0] != Heads - 1)
        {
            throw new InvalidDataException("The sound of this film is damaged.");
        }
        var sizes = new int[Heads];
        var at = 1;
        for (var i = 0; i < Heads - 1; i++)
        {
            var part = FullPart;
            while (part == FullPart && at < heads.Length)
            {
                part = heads[at++];
                sizes[i] += part;
            }
        }
        sizes[^1] = heads.Length - at - sizes[0] - sizes[1];
        foreach (var size in sizes)
        {
            if (size is < 0 or >= FullPart * FullPart)
            {
                throw new InvalidDataException("The sound of this film is damaged.");
            }
            all.Add(heads[at..(at + size)]);
            at += size;
        }
        return all;
    }

    // One packet in each page. Only the game reads it, which doesn't ask for check sums.
    private static void AddPage(MemoryStream ogg, byte[] packet, int number, long samples, bool isLast)
    {
        const int FirstPage = 2, LastPage = 4;
        Span<byte> head = stackalloc byte[PageHead];
        head.Clear();
        "OggS"u8.CopyTo(head);
        head[5] = (byte)(number == 0 ? FirstPage : isLast ? LastPage : 0);
        BinaryPrimitives.WriteInt64LittleEndian(head[6..], samples);
        BinaryPrimitives.WriteInt32LittleEndian(head[18..], number);
        var parts = (packet.Length / FullPart) + 1;
        head[^1] = (byte)parts;
        ogg.Write(head);
        for (var i = 1; i < parts; i++)
        {
            ogg.WriteByte(FullPart);
        }
        ogg.WriteByte((byte)(packet.Length % FullPart));
        ogg.Write(packet);
    }
}
