using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using NVorbis;
using NVorbis.Contracts;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Engine.Sound;

/// <summary>
/// The packets of an Ogg file, one after another, without a copy. This object is the current packet itself, so a packet is over when
/// the next one is asked for.
/// </summary>
internal sealed class OggPackets : DataPacket, IPacketProvider
{
    /// <summary>So many packets at the beginning say how the sound is packed.</summary>
    private const int Heads = 3;

    private const int PageHead = 27;
    private const int LastPage = 4;

    private byte[] _file = [];

    // The current page, the next entry in its list of lengths, and where the part of that length begins.
    private int _page;
    private int _length;
    private int _body;

    // Where the packet lies in the file: in one piece, unless a page ends within it.
    private readonly List<Range> _pieces = [];
    private int _size;
    private int _piece;
    private int _at;
    private bool _isPeeked;

    public bool CanSeek => true;

    public int StreamSerial => 0;

    protected override int TotalBits => _size * 8;

    /// <summary>The part of a file that says how to unpack it. Files in which it is the same can share an unpacker.</summary>
    public static byte[] ReadHeads(byte[] file)
    {
        var packets = new OggPackets();
        packets.Begin(file);
        var heads = new List<byte>();
        for (var i = 0; i < Heads && packets.GetNextPacket() is not null; i++)
        {
            // The second packet holds notes, which don't matter.
            for (var next = i == 1 ? -1 : packets.ReadNextByte(); next >= 0; next = packets.ReadNextByte())
            {
                heads.Add((byte)next);
            }
        }
        return [.. heads];
    }

    /// <summary>Starts reading another file.</summary>
    public void Begin(byte[] file)
    {
        (_file, _isPeeked) = (file, false);
        OpenPage(0);
    }

    public IPacket? GetNextPacket()
    {
        var isThere = _isPeeked || MoveOn();
        _isPeeked = false;
        Reset();
        return isThere ? this : null;
    }

    public IPacket? PeekNextPacket()
    {
        _isPeeked = _isPeeked || MoveOn();
        return _isPeeked ? this : null;
    }

    /// <summary>A copy of the packet.</summary>
    public byte[] Take()
    {
        var bytes = new byte[_size];
        var at = 0;
        foreach (var piece in _pieces)
        {
            _file.AsSpan(piece).CopyTo(bytes.AsSpan(at));
            at += piece.End.Value - piece.Start.Value;
        }
        return bytes;
    }

    /// <summary>Can only go to where the sound begins.</summary>
    public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount)
    {
        Begin(_file);
        for (var i = 0; i < Heads; i++)
        {
            MoveOn();
        }
        return 0;
    }

    public long GetGranuleCount() => OggHeader.Read(_file).Samples;

    public override void Reset()
    {
        base.Reset();
        (_piece, _at) = (0, _pieces.Count > 0 ? _pieces[0].Start.Value : 0);
    }

    protected override int ReadNextByte()
    {
        while (_piece < _pieces.Count && _at == _pieces[_piece].End.Value)
        {
            _piece++;
            _at = _piece < _pieces.Count ? _pieces[_piece].Start.Value : 0;
        }
        return _piece < _pieces.Count ? _file[_at++] : -1;
    }

    private bool OpenPage(int at)
    {
        (_page, _length) = (at, 0);
        if (at + PageHead > _file.Length || !_file.AsSpan(at).StartsWith("OggS"u8) || at + PageHead + _file[at + PageHead - 1] > _file.Length)
        {
            _page = -1;
            return false;
        }
        _body = at + PageHead + _file[at + PageHead - 1];
        return true;
    }

    // False at the end of the file, or where it is broken off.
    private bool MoveOn()
    {
        _pieces.Clear();
        _size = 0;
        Reset();
        // A part of less than 255 bytes is the last of its packet.
        for (var part = 255; part == 255;)
        {
            if (_page < 0 || (_length == _file[_page + PageHead - 1] && !OpenPage(_body)))
            {
                return false;
            }
            var start = _body;
            while (part == 255 && _length < _file[_page + PageHead - 1])
            {
                part = _file[_page + PageHead + _length++];
                _body += part;
            }
            if (_body > _file.Length)
            {
                _page = -1;
                return false;
            }
            _pieces.Add(start.._body);
            _size += _body - start;
        }
        // The page says how many samples are over after the last packet that ends on it.
        var isLast = !_file.AsSpan(_page + PageHead + _length, _file[_page + PageHead - 1] - _length).ContainsAnyExcept((byte)255);
        GranulePosition = isLast && BinaryPrimitives.ReadInt64LittleEndian(_file.AsSpan(_page + 6)) is >= 0 and var samples ? samples : null;
        IsEndOfStream = isLast && (_file[_page + 5] & LastPage) != 0;
        Reset();
        return true;
    }
}
