using System;
using System.Buffers.Binary;
using System.IO;

namespace Roded.Serialization;

/// <summary>
/// Writes an object together with its type, for readers that don't know the type. Both have their length before them, and the stream
/// stays open.
/// </summary>
public static class ISerializerExtensions
{
    /// <summary>Null when nothing more was written.</summary>
    public static object ReadTypeless(this ISerializer self, Stream stream)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(stream);
        return ReadBlock(stream) is { } name && self.FromBytes<Type>(name) is { } type
            ? self.FromBytes(AllowedTypes.Check(type), ReadBlock(stream) ?? throw new EndOfStreamException())
            : null;
    }

    public static void WriteTypeless(this ISerializer self, Stream stream, object graph)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(stream);
        ArgumentNullException.ThrowIfNull(graph);
        var type = AllowedTypes.Check(graph.GetType());
        WriteBlock(stream, self.ToBytes(type));
        WriteBlock(stream, self.ToBytes(type, graph));
    }

    // Null at the end of the stream.
    private static byte[] ReadBlock(Stream stream)
    {
        Span<byte> length = stackalloc byte[sizeof(int)];
        var first = stream.Read(length);
        if (first == 0)
        {
            return null;
        }
        stream.ReadExactly(length[first..]);
        var bytes = new MemoryStream();
        // A damaged length must not claim memory that the stream can't fill.
        for (var left = BinaryPrimitives.ReadInt32LittleEndian(length); left > 0;)
        {
            var part = new byte[Math.Min(left, 1 << 16)];
            stream.ReadExactly(part);
            bytes.Write(part);
            left -= part.Length;
        }
        return bytes.ToArray();
    }

    private static void WriteBlock(Stream stream, byte[] bytes)
    {
        Span<byte> length = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(length, bytes.Length);
        stream.Write(length);
        stream.Write(bytes);
    }
}
