using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace Engine.Films;

/// <summary>
/// Writes a Matroska file that other programs read as well. Blocks come in the order of their time; the file is whole once this
/// is closed, and up to where it broke off otherwise.
/// </summary>
internal sealed class FilmWriter : IDisposable
{
    /// <summary>Times within a cluster are short numbers.</summary>
    private const int ClusterMilliseconds = 5000;

    private const string Program = "Hound Squad";

    private readonly Stream _file;
    private readonly long _body;
    private readonly long _lengthAt;
    private readonly IReadOnlyList<FilmTrack> _tracks;
    private long _clusterAt = -1;
    private long _clusterTime;
    private double _end;

    public FilmWriter(Stream file, IReadOnlyList<FilmTrack> tracks)
    {
        (_file, _tracks) = (file, tracks);
        var head = new Element(FilmFile.Head);
        head.Add(0x4282, "matroska"u8);
        // The version, and the oldest reader that understands it.
        head.Add(0x4287, 4);
        head.Add(0x4285, 2);
        _file.Write(head.ToArray());
        _file.Write([0x18, 0x53, 0x80, 0x67]);
        _body = _file.Position + 8;
        WriteLength(0);

        var info = new Element(FilmFile.Info);
        info.Add(FilmFile.TimeScale, 1_000_000);
        info.Add(0x4D80, Encoding.ASCII.GetBytes(Program));
        info.Add(0x5741, Encoding.ASCII.GetBytes(Program));
        info.Add(FilmFile.Duration, new byte[8]);
        _file.Write(info.ToArray());
        _lengthAt = _file.Position - 8;
        var all = new Element(FilmFile.Tracks);
        for (var i = 0; i < tracks.Count; i++)
        {
            tracks[i].Number = i + 1;
            all.Add(Describe(tracks[i]));
        }
        _file.Write(all.ToArray());
    }

    /// <param name="time">In seconds.</param>
    public void Add(FilmTrack track, double time, ReadOnlySpan<byte> block)
    {
        var milliseconds = (long)Math.Round(time * 1000);
        if (_clusterAt < 0 || milliseconds - _clusterTime >= ClusterMilliseconds)
        {
            EndCluster();
            _file.Write([0x1F, 0x43, 0xB6, 0x75]);
            (_clusterAt, _clusterTime) = (_file.Position + 8, milliseconds);
            WriteLength(0);
            _file.Write(Element.Of(FilmFile.ClusterTime, milliseconds));
        }
        Span<byte> head = stackalloc byte[4];
        // All tracks have small numbers, and any picture can be shown without those before it.
        head[0] = (byte)(0x80 | track.Number);
        BinaryPrimitives.WriteInt16BigEndian(head[1..], (short)(milliseconds - _clusterTime));
        head[3] = 0x80;
        _file.WriteByte((byte)FilmFile.SimpleBlock);
        WriteLength(head.Length + block.Length);
        _file.Write(head);
        _file.Write(block);
        _end = Math.Max(_end, time + track.BlockLength);
    }

    public void Dispose()
    {
        EndCluster();
        var end = _file.Position;
        _file.Position = _body - 8;
        WriteLength(end - _body);
        _file.Position = _lengthAt;
        Span<byte> length = stackalloc byte[8];
        BinaryPrimitives.WriteDoubleBigEndian(length, _end * 1000);
        _file.Write(length);
        _file.Dispose();
    }

    private static Element Describe(FilmTrack track)
    {
        var isPicture = track.Codec == FilmTrack.Pictures;
        var entry = new Element(FilmFile.Track);
        entry.Add(FilmFile.Number, track.Number);
        entry.Add(0x73C5, track.Number);
        // The kind of the track, and a setting that says that each block contains one packet.
        entry.Add(0x83, isPicture ? 1 : 2);
        entry.Add(0x9C, 0);
        entry.Add(FilmFile.Codec, Encoding.ASCII.GetBytes(track.Codec));
        entry.Add(FilmFile.Language, Encoding.ASCII.GetBytes(track.Language));
        if (track.BlockLength > 0)
        {
            entry.Add(FilmFile.BlockLength, (long)Math.Round(track.BlockLength * 1e9));
        }
        if (track.Heads.Length > 0)
        {
            entry.Add(FilmFile.Heads, track.Heads);
        }
        var details = new Element(isPicture ? FilmFile.Video : FilmFile.Audio);
        if (isPicture)
        {
            details.Add(FilmFile.Width, track.Width);
            details.Add(FilmFile.Height, track.Height);
        }
        else
        {
            Span<byte> frequency = stackalloc byte[8];
            BinaryPrimitives.WriteDoubleBigEndian(frequency, track.Frequency);
            details.Add(FilmFile.Frequency, frequency);
            details.Add(FilmFile.Channels, track.Channels);
            if (track.Codec == FilmTrack.PlainSound)
            {
                details.Add(0x6264, 16);
            }
        }
        entry.Add(details);
        return entry;
    }

    private void EndCluster()
    {
        if (_clusterAt >= 0)
        {
            var end = _file.Position;
            _file.Position = _clusterAt - 8;
            WriteLength(end - _clusterAt);
            _file.Position = end;
        }
    }

    private void WriteLength(long length) => _file.Write(Element.LengthOf(length));

    /// <summary>A small piece of the file, put together before it is written.</summary>
    private sealed class Element(uint id)
    {
        private readonly MemoryStream _body = new();

        public static byte[] Of(uint id, long value)
        {
            var element = new Element(id);
            Span<byte> number = stackalloc byte[8];
            BinaryPrimitives.WriteInt64BigEndian(number, value);
            element._body.Write(number);
            return element.ToArray();
        }

        // Always of eight bytes, so that it can be filled in later.
        public static byte[] LengthOf(long length)
        {
            var bytes = new byte[8];
            BinaryPrimitives.WriteInt64BigEndian(bytes, length | (1L << 56));
            return bytes;
        }

        public void Add(uint child, long value) => _body.Write(Of(child, value));

        public void Add(uint child, ReadOnlySpan<byte> value)
        {
            var element = new Element(child);
            element._body.Write(value);
            Add(element);
        }

        public void Add(Element element) => _body.Write(element.ToArray());

        public byte[] ToArray()
        {
            Span<byte> name = stackalloc byte[4];
            BinaryPrimitives.WriteUInt32BigEndian(name, id);
            return [.. name.TrimStart((byte)0), .. LengthOf(_body.Length), .. _body.ToArray()];
        }
    }
}
