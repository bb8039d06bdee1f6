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

/// <summary>Reads from the first bytes of a file whether it is a bundle, and whether it is complete.</summary>
public sealed class AssetBundleInfo
{
    private readonly string _filePath;
    private readonly AssetBundleFormat _format;
    private readonly bool _isValid;

    public AssetBundleInfo(string filePath)
    {
        _filePath = filePath;
        if (!File.Exists(filePath))
        {
            return;
        }
        using var reader = new BinaryReader(File.OpenRead(filePath));
        if (reader.BaseStream.Length >= Bundle.HeaderSize && reader.ReadStructure<StreamedBundleHeader>() is { IsOurs: true } header)
        {
            (_format, _isValid) = (header.Format, header.FileSize == reader.BaseStream.Length);
        }
    }

    public AssetBundleFormat Format => _format;

    public bool IsValid => _isValid;

    public override string ToString() => $"{_filePath}: {_format}{(_isValid ? "" : ", not whole")}";
}
