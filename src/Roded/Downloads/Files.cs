using System.IO;
using Engine;
using Roded.Networking;

namespace Roded.Downloads;

public enum DownloadAssetLocation
{
    None = 0,
    PersistentData = 1,
    StreamingAssets = 2,
}

/// <summary>Files that came with the game or were fetched, by the same paths. What was fetched goes first.</summary>
public static class Files
{
    public static DownloadFolder PersistentAssets => new(AssetDownloaderConfiguration.ContentDirectory);

    public static bool Exists(string relativePath) => GetAssetLocationOnDisk(relativePath) != DownloadAssetLocation.None;

    /// <summary>Empty when there is none.</summary>
    public static string GetLocalPath(string relativePath) => GetAssetLocationOnDisk(relativePath) switch
    {
        DownloadAssetLocation.PersistentData => PersistentAssets.PathOf(relativePath),
        DownloadAssetLocation.StreamingAssets => BuiltIn(relativePath),
        _ => "",
    };

    public static DownloadAssetLocation GetAssetLocationOnDisk(string relativePath)
        => !DownloadFolder.IsGoodName(relativePath) ? DownloadAssetLocation.None
            : PersistentAssets.Exists(relativePath) ? DownloadAssetLocation.PersistentData
            : File.Exists(BuiltIn(relativePath)) ? DownloadAssetLocation.StreamingAssets
            : DownloadAssetLocation.None;

    private static string BuiltIn(string relativePath) => Path.Combine(App.Options.ContentRoot, AssetDownloaderConfiguration.ContentDirectory, relativePath);
}
