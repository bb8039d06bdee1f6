using Engine.Objects;

namespace Roded.Audio.Voiceovers.Initialization;

/// <summary>Where the bundles with spoken lines lie.</summary>
public sealed class AssetBundleSettings
{
    [Authored]
    private string _baseFileName = "voiceovers";

    [Authored]
    private string _fileExtension = "bundle";

    [Authored]
    private string _relativePath = "Bundles/";

    public string BaseFileName => _baseFileName;

    public string FileExtension => _fileExtension;

    public string RelativePath => _relativePath;
}
