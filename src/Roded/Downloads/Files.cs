namespace Roded.Downloads;

public enum DownloadAssetLocation
{
    None = 0,
    PersistentData = 1,
    StreamingAssets = 2,
}

/// <summary>Finds files that came with the game or were downloaded, by the same paths. Downloaded files go first.</summary>
public static class Files
{
    public static PersistentAssets PersistentAssets { get; } = new();

    public static StreamingAssets StreamingAssets { get; } = new();

    public static bool Exists(string relativePath) => GetAssetLocationOnDisk(relativePath) != DownloadAssetLocation.None;

    /// <summary>Empty when there is none.</summary>
    public static string GetLocalPath(string relativePath) => GetAssetLocationOnDisk(relativePath) switch
    {
        DownloadAssetLocation.PersistentData => PersistentAssets.RelativeToAbsolutePath(relativePath),
        DownloadAssetLocation.StreamingAssets => StreamingAssets.RelativeToAbsolutePath(relativePath),
        _ => "",
    };

    public static DownloadAssetLocation GetAssetLocationOnDisk(string relativePath)
        => PersistentAssets.Exists(relativePath) ? DownloadAssetLocation.PersistentData
            : StreamingAssets.Exists(relativePath) ? DownloadAssetLocation.StreamingAssets
            : DownloadAssetLocation.None;
}
