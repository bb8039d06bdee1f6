using System;
using System.IO;
using Roded.Extensions;
using Roded.Json;
using Roded.Networking;

namespace Roded.Downloads;

/// <summary>A small file on the server that names the newest version of another file, and the version of the tool that made it.</summary>
public sealed class ManifestEntry : IEquatable<ManifestEntry>
{
    public const string RequestExtension = ".manifest";

    /// <summary>Beside the file it tells of, once that has come.</summary>
    public const string AssetExtension = ".asset_manifest";

    public string RelativePath { get; private init; }

    /// <summary>Tells versions apart.</summary>
    public string AssetFileHash { get; private init; }

    public string EngineVersion { get; private init; }

    /// <summary>The path from which it was read.</summary>
    public string FilePath { get; private init; }

    /// <summary>The name of its copy.</summary>
    public string AssetManifest => Path.ChangeExtension(RelativePath, AssetExtension);

    public static bool operator ==(ManifestEntry one, ManifestEntry other) => one?.Equals(other) ?? other is null;

    public static bool operator !=(ManifestEntry one, ManifestEntry other) => !(one == other);

    /// <summary>Null when there is none, or when it names no file that could lie here.</summary>
    public static ManifestEntry LoadFromDisk(string relativePath)
    {
        if (!Files.PersistentAssets.Exists(relativePath))
        {
            return null;
        }
        var said = Files.PersistentAssets.ReadAllText(relativePath).HashtableFromJson();
        var entry = new ManifestEntry
        {
            RelativePath = said.GetValue(nameof(RelativePath), ""),
            AssetFileHash = said.GetValue(nameof(AssetFileHash), ""),
            EngineVersion = said.GetValue(nameof(EngineVersion), ""),
            FilePath = relativePath,
        };
        return DownloadFolder.IsGoodName(entry.RelativePath) && !entry.RelativePath.EndsWith(RequestExtension, StringComparison.Ordinal) ? entry : null;
    }

    /// <summary>The one by which the file here was fetched; null without any.</summary>
    public ManifestEntry GetAssetManifest() => LoadFromDisk(AssetManifest);

    public bool RequiresContentDownload() => !Files.Exists(RelativePath) || GetAssetManifest() != this;

    /// <summary>The file has come.</summary>
    public void OverwriteAssetManifest() => Files.PersistentAssets.Copy(FilePath, AssetManifest);

    /// <summary>The tool's version counts only if both have one.</summary>
    public bool Equals(ManifestEntry other)
        => other is not null && RelativePath == other.RelativePath && AssetFileHash == other.AssetFileHash
            && (EngineVersion == other.EngineVersion || EngineVersion.Length == 0 || other.EngineVersion.Length == 0);

    public override bool Equals(object obj) => Equals(obj as ManifestEntry);

    public override int GetHashCode() => HashCode.Combine(RelativePath, AssetFileHash);
}
