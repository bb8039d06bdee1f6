using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Roded.Downloads;

/// <summary>Reads records of a fixed layout.</summary>
public static class BinaryReaderExtensions
{
    /// <summary>A file that ends before the record throws.</summary>
    public static T ReadStructure<T>(this BinaryReader reader) where T : unmanaged
    {
        ArgumentNullException.ThrowIfNull(reader);
        return reader.ReadBytes(Unsafe.SizeOf<T>()) is var bytes && bytes.Length == Unsafe.SizeOf<T>() ? BytesToStructure<T>(bytes) : throw new EndOfStreamException();
    }

    public static T BytesToStructure<T>(ReadOnlySpan<byte> bytes) where T : unmanaged => MemoryMarshal.Read<T>(bytes);
}
