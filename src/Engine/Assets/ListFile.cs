using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Assets;

/// <summary>Whole lists as they lie in memory, for files that the content build makes and the game reads as they are.</summary>
internal static class ListFile
{
    public static void WriteList<T>(this BinaryWriter file, ReadOnlySpan<T> list) where T : unmanaged
    {
        file.Write(list.Length);
        file.Write(MemoryMarshal.AsBytes(list));
    }

    public static T[] ReadList<T>(this BinaryReader file) where T : unmanaged
    {
        var count = file.ReadInt32();
        var stream = file.BaseStream;
        // A damaged length must not reserve a huge amount of memory.
        if (count < 0 || (stream.CanSeek && (long)count * Unsafe.SizeOf<T>() > stream.Length - stream.Position))
        {
            throw new InvalidDataException("The file is cut off or damaged.");
        }
        var list = GC.AllocateUninitializedArray<T>(count);
        stream.ReadExactly(MemoryMarshal.AsBytes(list.AsSpan()));
        return list;
    }
}
