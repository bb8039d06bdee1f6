using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Engine.Assets;

namespace Roded.Downloads;

/// <summary>The beginning of every bundle. Between these fields stand the versions of the tools that made it.</summary>
[StructLayout(LayoutKind.Explicit, Size = Bundle.HeaderSize)]
internal readonly struct StreamedBundleHeader
{
    [FieldOffset(0)]
    private readonly ulong _fileSignature;

    [FieldOffset(8)]
    private readonly int _format;

    [FieldOffset(Bundle.LengthAt)]
    private readonly long _fileSize;

    public bool IsOurs => _fileSignature == MemoryMarshal.Read<ulong>(Bundle.Signature);

    public AssetBundleFormat Format => (AssetBundleFormat)BinaryPrimitives.ReverseEndianness(_format);

    /// <summary>The size of the whole file in bytes.</summary>
    public long FileSize => BinaryPrimitives.ReverseEndianness(_fileSize);
}
