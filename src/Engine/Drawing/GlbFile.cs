/*
 * Opens a binary glTF model that lies in memory and decodes its numbers on demand. The constructor
 * checks the head, parses the JSON chunk and keeps a window on the data chunk; Find and Read then
 * turn the index of an accessor into Rows, which convert a value when it is asked for. Rows and
 * the parsed JSON look into the caller's memory, so it must stay valid and unchanged as long as
 * they are used. Sparse accessors and those without a view get an array of their own. After
 * Dispose the JSON elements can no longer be read.
 */
using System;
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// Reads a .glb file in place. New areas load hundreds of them while the player plays, so only data that becomes a part of
/// a mesh is copied.
/// </summary>
internal sealed class GlbFile : IDisposable
{
    private const uint Mark = 0x46546C67;
    private const uint TextMark = 0x4E4F534A;
    private const uint DataMark = 0x004E4942;
    /// <summary>
    /// Three numbers of four bytes; the first is the mark. Chunks follow, each with its length and
    /// then its mark in front, so the mark of the JSON chunk lies at 12 + 4 = 16.
    /// </summary>
    private const int HeadLength = 12;
    private const int ChunkHeadLength = 8;

    private readonly JsonDocument _text;
    private readonly ReadOnlyMemory<byte> _data;
    private readonly JsonElement[] _accessors;
    private readonly JsonElement[] _views;

    public GlbFile(ReadOnlyMemory<byte> file)
    {
        if (file.Length < HeadLength + ChunkHeadLength || NumberAt(file, 0) != Mark || NumberAt(file, HeadLength + 4) != TextMark)
        {
            throw new FormatException("it doesn't begin like one");
        }
        // The JSON chunk's length stands right behind the head. With 100 bytes of JSON, end is 12
        // + 8 + 100 = 120. A length too large for an int throws here instead of becoming negative.
        var end = checked(HeadLength + ChunkHeadLength + (int)NumberAt(file, HeadLength));
        _text = JsonDocument.Parse(file[(HeadLength + ChunkHeadLength)..end]);
        // A file may end after the JSON; _data then stays empty, and an accessor that wants bytes
        // from it fails in ReadView. With end at 120 the length is read at 120, the mark at 124
        // and the data from 128.
        if (file.Length >= end + ChunkHeadLength && NumberAt(file, end + 4) == DataMark)
        {
            _data = file.Slice(end + ChunkHeadLength, checked((int)NumberAt(file, end)));
        }
        (_accessors, _views) = (All(_text.RootElement, "accessors"), All(_text.RootElement, "bufferViews"));
    }

    /// <summary>The JSON part of the file.</summary>
    public JsonElement Root => _text.RootElement;

    /// <summary>Numbers that belong together by twos, threes, fours or sixteens, such as the places of corners.</summary>
    public readonly struct Rows(ReadOnlyMemory<byte> bytes, int count, int parts, int type, int stride, bool isRatio)
    {
        /// <summary>
        /// Rows, not single numbers: 10 places of three parts count as 10.
        /// </summary>
        public int Count => count;

        /// <summary>Without a fourth one it is 1, as colours want it.</summary>
        public Vector4 this[int row]
        {
            get
            {
                // Reads twelve bytes at once, which relies on Vector3 being X, Y and Z as plain
                // floats in that order, and on the machine's byte order being that of the file.
                if (type == Kind.Float && parts == 3)
                {
                    // Nearly all values are of this kind, so they have a short way.
                    var way = MemoryMarshal.Read<Vector3>(bytes.Span[(row * stride)..]);
                    return new Vector4(way.X, way.Y, way.Z, 1);
                }
                // Missing second and third parts become 0. Of a matrix this gives the first four
                // numbers; the others are reached by row and part.
                return new(this[row, 0], parts > 1 ? this[row, 1] : 0, parts > 2 ? this[row, 2] : 0, parts > 3 ? this[row, 3] : 1);
            }
        }

        /// <summary>
        /// Rows are stride bytes apart, parts within a row are packed. As a ratio, byte 255 becomes
        /// 1 and signed byte 127 becomes 1; -128 / 127 would be a little below -1, so it is held at
        /// -1. The "is var n" always matches and is there to name the number. SizeOf has refused
        /// unknown types before the switch, so the last case is Float.
        /// </summary>
        public float this[int row, int part]
        {
            get
            {
                var number = bytes.Span[(row * stride + part * SizeOf(type))..];
                return type switch
                {
                    Kind.SByte => isRatio ? MathF.Max((sbyte)number[0] / (float)sbyte.MaxValue, -1) : (sbyte)number[0],
                    Kind.Byte => isRatio ? number[0] / (float)byte.MaxValue : number[0],
                    Kind.Short => BinaryPrimitives.ReadInt16LittleEndian(number) is var n && isRatio ? MathF.Max(n / (float)short.MaxValue, -1) : n,
                    Kind.UShort => BinaryPrimitives.ReadUInt16LittleEndian(number) is var n && isRatio ? n / (float)ushort.MaxValue : n,
                    Kind.UInt => BinaryPrimitives.ReadUInt32LittleEndian(number),
                    _ => BinaryPrimitives.ReadSingleLittleEndian(number),
                };
            }
        }

        /// <summary>A whole number, however large.</summary>
        public uint IndexAt(int row)
        {
            // Goes round the float indexer, since a float can't hold every whole number above
            // 16,777,216. Signed numbers and floats are refused.
            var number = bytes.Span[(row * stride)..];
            return type switch
            {
                Kind.Byte => number[0],
                Kind.UShort => BinaryPrimitives.ReadUInt16LittleEndian(number),
                Kind.UInt => BinaryPrimitives.ReadUInt32LittleEndian(number),
                _ => throw new FormatException("places are counted in numbers that aren't whole"),
            };
        }

        /// <summary>
        /// One row as it lies in memory, without the gap that stride may leave behind it. Read uses
        /// it to copy rows undecoded.
        /// </summary>
        internal ReadOnlySpan<byte> BytesAt(int row) => bytes.Span.Slice(row * stride, parts * SizeOf(type));
    }

    // The numbers of the types in the format.
    private static class Kind
    {
        public const int SByte = 5120;
        public const int Byte = 5121;
        public const int Short = 5122;
        public const int UShort = 5123;
        public const int UInt = 5125;
        public const int Float = 5126;
    }

    /// <summary>
    /// Gives back what the JSON document holds. The memory of the file belongs to the caller and
    /// isn't touched.
    /// </summary>
    public void Dispose() => _text.Dispose();

    /// <summary>A list, which may be missing.</summary>
    public static JsonElement[] All(JsonElement of, string name) => of.TryGetProperty(name, out var all) ? [.. all.EnumerateArray()] : [];

    /// <summary>
    /// The other number stands in for a missing property; one that is there but isn't a whole
    /// number throws.
    /// </summary>
    public static int NumberOf(JsonElement of, string name, int otherwise = 0) => of.TryGetProperty(name, out var number) ? number.GetInt32() : otherwise;

    public static string? TextOf(JsonElement of, string name) => of.TryGetProperty(name, out var text) ? text.GetString() : null;

    /// <summary>The values of a mesh part's vertices under a name, or null.</summary>
    public Rows? Find(JsonElement of, string name) => of.TryGetProperty(name, out var index) ? Read(index.GetInt32()) : null;

    /// <summary>The least and the greatest of each number of places, as the file says them, or null.</summary>
    public (Vector3 Least, Vector3 Most)? FindEnds(int index)
    {
        // Values come as written, not mirrored; GlbReader.FindBox does that. Ends that don't have
        // three numbers, or a sparse accessor, give null, and the caller must then look at the
        // vertices.
        var (least, most) = (All(_accessors[index], "min"), All(_accessors[index], "max"));
        return least.Length == 3 && most.Length == 3 && !_accessors[index].TryGetProperty("sparse", out _) ? (Read(least), Read(most)) : null;

        static Vector3 Read(JsonElement[] place) => new(place[0].GetSingle(), place[1].GetSingle(), place[2].GetSingle());
    }

    public Rows Read(int index)
    {
        var accessor = _accessors[index];
        var (count, type) = (accessor.GetProperty("count").GetInt32(), accessor.GetProperty("componentType").GetInt32());
        var parts = TextOf(accessor, "type") switch
        {
            "SCALAR" => 1,
            "VEC2" => 2,
            "VEC3" => 3,
            "VEC4" => 4,
            "MAT4" => 16,
            var other => throw new FormatException($"nobody knows numbers by \"{other}\""),
        };
        var isRatio = accessor.TryGetProperty("normalized", out var normalized) && normalized.GetBoolean();
        var size = parts * SizeOf(type);
        // An accessor without a view is all zeros, which a new array already is. Sparse ones often
        // build on that.
        var rows = accessor.TryGetProperty("bufferView", out _) ? ReadView(accessor, count, parts, type, isRatio) : new Rows(new byte[checked(count * size)], count, parts, type, size, isRatio);
        if (!accessor.TryGetProperty("sparse", out var sparse))
        {
            return rows;
        }
        // Like another one, but for a few rows.
        var own = new byte[checked(count * size)];
        // The changes can't be written into the file's memory, so the rows are copied first. The
        // copy is packed: its stride is size, whatever the view's was.
        for (var i = 0; i < count; i++)
        {
            rows.BytesAt(i).CopyTo(own.AsSpan(i * size));
        }
        var (changes, places) = (sparse.GetProperty("count").GetInt32(), sparse.GetProperty("indices"));
        // Changes come as two lists of equal length: whole numbers that name rows, and the new
        // rows in the accessor's own type.
        var (at, values) = (ReadView(places, changes, 1, places.GetProperty("componentType").GetInt32(), false), ReadView(sparse.GetProperty("values"), changes, parts, type, isRatio));
        for (var i = 0; i < changes; i++)
        {
            // With places of 12 bytes, a change to row 5 lands at byte 60. A row beyond the end
            // throws, as the span is too short for it.
            values.BytesAt(i).CopyTo(own.AsSpan(checked((int)at.IndexAt(i) * size)));
        }
        return new Rows(own, count, parts, type, size, isRatio);
    }

    /// <summary>
    /// Takes an accessor or either half of a sparse one, since all three name a view and an offset
    /// in the same way.
    /// </summary>
    private Rows ReadView(JsonElement from, int count, int parts, int type, bool isRatio)
    {
        var view = _views[from.GetProperty("bufferView").GetInt32()];
        if (NumberOf(view, "buffer") != 0)
        {
            throw new FormatException("some of it lies in another file");
        }
        var size = parts * SizeOf(type);
        var stride = NumberOf(view, "byteStride", size);
        // The last row needs no gap behind it: 3 rows of 12 bytes with a stride of 16 take 2 * 16
        // + 12 = 44 bytes, not 48. Without rows the sum would be wrong, hence the 0. Slice throws
        // when the rows reach beyond the data.
        var length = count == 0 ? 0 : checked((count - 1) * stride + size);
        return new Rows(_data.Slice(checked(NumberOf(view, "byteOffset") + NumberOf(from, "byteOffset")), length), count, parts, type, stride, isRatio);
    }

    private static int SizeOf(int type) => type switch
    {
        Kind.SByte or Kind.Byte => 1,
        Kind.Short or Kind.UShort => 2,
        Kind.UInt or Kind.Float => 4,
        _ => throw new FormatException($"nobody knows numbers of kind {type}"),
    };

    private static uint NumberAt(ReadOnlyMemory<byte> file, int place) => BinaryPrimitives.ReadUInt32LittleEndian(file.Span[place..]);
}
