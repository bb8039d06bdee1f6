using Engine.Objects;

namespace Roded.Downloads.Dlc;

/// <summary>Defaults for values that the configuration of packs leaves out.</summary>
public sealed class DLCSettings : DataAsset
{
    public const int DefaultConcurrentDownloadLimit = 30;

    [Authored]
    private string _googleDownloadApiKey = "";

    [Authored]
    private int _concurrentDownloadLimit = DefaultConcurrentDownloadLimit;

    /// <summary>Answers with the caller's address on the internet, as plain text; only servers that want to know it need one.</summary>
    [Authored]
    private string _publicAddressService = "";

    /// <summary>Whether something that is asked for and isn't there brings its pack.</summary>
    [Authored]
    private bool _automaticDownloadsEnabled = true;

    public bool AutomaticDownloadsEnabled => _automaticDownloadsEnabled;

    public int ConcurrentDownloadLimit => _concurrentDownloadLimit;

    public string PublicAddressService => _publicAddressService;

    public static string GetResourcesAssetPath() => "DLC/DLCSettings";

    public string GetDownloadApiKey() => _googleDownloadApiKey;
}
