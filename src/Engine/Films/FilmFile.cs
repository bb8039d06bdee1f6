using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Text;

namespace Engine.Films;

/// <summary>
/// Finds the pictures and sounds in a Matroska file without reading their data. An incomplete file contains everything
/// before its end.
/// </summary>
internal sealed class FilmFile
{
    /// <summary>No film has deeper elements than this.</summary>
    private const int Deepest = 6;

    private const int LargestHead = 1 << 20;

    /// <summary>The pictures, and a sound for each language.</summary>
    private const int MostTracks = 32;

    /// <summary>In all tracks. A few bytes are enough for one, so a file could fill the memory with them.</summary>
    private const int MostBlocks = 1 << 20;

    // The numbers by which the format knows its elements, each with its length in the first bits.
    internal const uint Head = 0x1A45DFA3;
    internal const uint Segment = 0x18538067;
    internal const uint Info = 0x1549A966;
    internal const uint TimeScale = 0x2AD7B1;
    internal const uint Duration = 0x4489;
    internal const uint Tracks = 0x1654AE6B;
    internal const uint Track = 0xAE;
    internal const uint Number = 0xD7;
    internal const uint Codec = 0x86;
    internal const uint Language = 0x22B59C;
    internal const uint BlockLength = 0x23E383;
    internal const uint Heads = 0x63A2;
    internal const uint Video = 0xE0;
    internal const uint Width = 0xB0;
    internal const uint Height = 0xBA;
    internal const uint Audio = 0xE1;
    internal const uint Frequency = 0xB5;
    internal const uint Channels = 0x9F;
    internal const uint Cluster = 0x1F43B675;
    internal const uint ClusterTime = 0xE7;
    internal const uint SimpleBlock = 0xA3;
    private const uint BlockGroup = 0xA0;
    private const uint Block = 0xA1;

    private readonly Stream _file;
    private double _scale = 1e-3;
    private double _clusterTime;
    private FilmTrack _track = new();
    private int _blockCount;

    private FilmFile(Stream file) => _file = file;

    public List<FilmTrack> All { get; } = [];

    /// <summary>In seconds, as the file says; 0 when it doesn't.</summary>
    public double Length { get; private set; }

    /// <summary>The first track of pictures.</summary>
    public FilmTrack? Pictures => All.Find(static track => track.Codec == FilmTrack.Pictures);

    public IEnumerable<FilmTrack> Sounds => All.Where(static track => track.Codec is FilmTrack.Vorbis or FilmTrack.PlainSound);

    /// <summary>Throws an <see cref="InvalidDataException"/> when this is no such file.</summary>
    public static FilmFile Read(Stream file)
    {
        var film = new FilmFile(file);
        if (film.ReadId() != Head)
        {
            throw new InvalidDataException("This is no film.");
        }
        file.Position = 0;
        film.Walk(file.Length, 0);
        film.Length *= film._scale;
        return film;
    }

    private void Walk(long end, int depth)
    {
        while (_file.Position < end && ReadId() is > 0 and var id && ReadNumber(out var isOpen) is >= 0 and var size)
        {
            if (isOpen && id is Segment or Cluster)
            {
                // An element without a length ends where the next one begins, so its content is read like the elements beside it.
                continue;
            }
            var stop = size > end - _file.Position ? end : _file.Position + size;
            Take(id, stop, depth);
            _file.Position = stop;
        }
    }

    private void Take(uint id, long stop, int depth)
    {
        switch (id)
        {
            case Segment or Info or Tracks or Cluster or Video or Audio or BlockGroup when depth < Deepest:
                Walk(stop, depth + 1);
                break;
            case Track when All.Count == MostTracks:
                throw new InvalidDataException("This film has too many tracks.");
            case Track when depth < Deepest:
                All.Add(_track = new FilmTrack());
                Walk(stop, depth + 1);
                break;
            case TimeScale:
                _scale = ReadInteger(stop) / 1e9;
                break;
            case Duration:
                Length = ReadFraction(stop);
                break;
            case Number:
                _track.Number = (int)ReadInteger(stop);
                break;
            case Codec:
                _track.Codec = Encoding.ASCII.GetString(ReadBytes(stop)).TrimEnd('\0');
                break;
            case Language:
                _track.Language = Encoding.ASCII.GetString(ReadBytes(stop)).TrimEnd('\0');
                break;
            case BlockLength:
                _track.BlockLength = ReadInteger(stop) / 1e9;
                break;
            case Heads:
                _track.Heads = ReadBytes(stop);
                break;
            case Width:
                _track.Width = (int)ReadInteger(stop);
                break;
            case Height:
                _track.Height = (int)ReadInteger(stop);
                break;
            case Frequency:
                _track.Frequency = (int)ReadFraction(stop);
                break;
            case Channels:
                _track.Channels = (int)ReadInteger(stop);
                break;
            case ClusterTime:
                _clusterTime = ReadInteger(stop);
                break;
            case SimpleBlock or Block:
                AddBlock(stop);
                break;
        }
    }

    private void AddBlock(long stop)
    {
        var number = ReadNumber(out _);
        Span<byte> rest = stackalloc byte[3];
        if (stop - _file.Position < rest.Length || _file.ReadAtLeast(rest, rest.Length, throwOnEndOfStream: false) < rest.Length
            || All.Find(track => track.Number == number) is not { } track)
        {
            return;
        }
        const int SeveralInOne = 6;
        if ((rest[2] & SeveralInOne) != 0)
        {
            throw new InvalidDataException("Only one picture or piece of sound can be in a block.");
        }
        if (++_blockCount > MostBlocks)
        {
            throw new InvalidDataException("This film has too many pictures or pieces of sound.");
        }
        track.Blocks.Add(new FilmBlock((_clusterTime + BinaryPrimitives.ReadInt16BigEndian(rest)) * _scale, _file.Position, (int)Math.Min(stop - _file.Position, int.MaxValue)));
    }

    // Ids and numbers tell with their first bits how many bytes they have. 0 at the end.
    private uint ReadId()
    {
        var first = _file.ReadByte();
        if (first <= 0)
        {
            return 0;
        }
        var id = (uint)first;
        for (var more = BitOperations.LeadingZeroCount((uint)first) - 24; more > 0; more--)
        {
            id = (id << 8) | (byte)_file.ReadByte();
        }
        return id;
    }

    // Returns a value below 0 at the end. An open element has no length and lasts until the next one, as in an interrupted recording.
    private long ReadNumber(out bool isOpen)
    {
        isOpen = false;
        var first = _file.ReadByte();
        if (first <= 0)
        {
            return -1;
        }
        var length = BitOperations.LeadingZeroCount((uint)first) - 23;
        var number = (long)(first & (0xFF >> length));
        for (var i = 1; i < length; i++)
        {
            number = (number << 8) | (byte)_file.ReadByte();
        }
        isOpen = number == (1L << (7 * length)) - 1;
        return number;
    }

    private byte[] ReadBytes(long stop)
    {
        var bytes = new byte[(int)Math.Clamp(stop - _file.Position, 0, LargestHead)];
        _file.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return bytes;
    }

    private long ReadInteger(long stop)
    {
        var number = 0L;
        foreach (var part in ReadBytes(stop))
        {
            number = (number << 8) | part;
        }
        return number;
    }

    private double ReadFraction(long stop) => ReadBytes(stop) switch
    {
        { Length: 4 } bytes => BinaryPrimitives.ReadSingleBigEndian(bytes),
        { Length: 8 } bytes => BinaryPrimitives.ReadDoubleBigEndian(bytes),
        _ => 0,
    };
}
