using System;
using System.IO;
using System.IO.Compression;

namespace Engine.Assets;

/// <summary>Packs the files of a bundle and gives them out again. Its catalogue names the provider by its full type name.</summary>
public abstract class BundleProvider
{
    public abstract byte[] Pack(byte[] file);

    /// <param name="size">The length of the unpacked data.</param>
    public abstract byte[] Read(Stream data, long size);
}

/// <summary>Files as they are.</summary>
public sealed class PlainProvider : BundleProvider
{
    public override byte[] Pack(byte[] file) => file;

    public override byte[] Read(Stream data, long size)
    {
        var bytes = new byte[size];
        data.ReadExactly(bytes);
        return bytes;
    }
}

/// <summary>Each file is made as small as can be; before it stands how long it was.</summary>
public sealed class BrotliProvider : BundleProvider
{
    private const int Quality = 9;
    private const int Window = 22;

    public override byte[] Pack(byte[] file)
    {
        var packed = new byte[sizeof(int) + BrotliEncoder.GetMaxCompressedLength(file.Length)];
        BitConverter.TryWriteBytes(packed, file.Length);
        return BrotliEncoder.TryCompress(file, packed.AsSpan(sizeof(int)), out var length, Quality, Window)
            ? packed[..(sizeof(int) + length)]
            : throw new InvalidDataException("It can't be packed.");
    }

    public override byte[] Read(Stream data, long size)
    {
        var packed = new byte[size];
        data.ReadExactly(packed);
        var file = new byte[BitConverter.ToInt32(packed)];
        return BrotliDecoder.TryDecompress(packed.AsSpan(sizeof(int)), file, out var length) && length == file.Length ? file : throw new InvalidDataException("What was packed is damaged.");
    }
}
