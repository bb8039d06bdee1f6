using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Engine.Assets;

namespace Roded.Downloads;

/// <summary>How every bundle begins. Between these stand the versions of what made it.</summary>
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

    /// <summary>Of all of it, in bytes.</summary>
    public long FileSize => BinaryPrimitives.ReverseEndianness(_fileSize);
}
