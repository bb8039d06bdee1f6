using System;
using System.Buffers.Binary;
using System.IO;
using Engine.Assets;

namespace Roded.Downloads;

/// <summary>How a bundle is made; later ones are known by their number.</summary>
public enum AssetBundleFormat
{
    Unknown = 0,
    Version10To25 = 1,
    Version26To34 = 2,
    Version35To40 = 3,
    Version41To46 = 4,
    Version50To52 = 5,
    Version53AndAbove = 6,
}

/// <summary>What the first bytes of a file say: whether it is a bundle, and all of it.</summary>
public sealed class AssetBundleInfo
{
    public AssetBundleInfo(string filePath)
    {
        if (!File.Exists(filePath))
        {
            return;
        }
        var header = new byte[Bundle.HeaderSize];
        using var file = File.OpenRead(filePath);
        if (file.ReadAtLeast(header, header.Length, throwOnEndOfStream: false) == header.Length && header.AsSpan().StartsWith(Bundle.Signature))
        {
            Format = (AssetBundleFormat)BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(Bundle.Signature.Length));
            IsValid = BinaryPrimitives.ReadInt64BigEndian(header.AsSpan(Bundle.LengthAt)) == file.Length;
        }
    }

    public AssetBundleFormat Format { get; }

    public bool IsValid { get; }
}
