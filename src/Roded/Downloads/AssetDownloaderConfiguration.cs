using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.Downloads;

/// <summary>Where the server is whose files are kept like there. The game comes without one.</summary>
[ResourcePath("AssetDownloader/AssetDownloaderConfiguration")]
public sealed class AssetDownloaderConfiguration : ScriptableSingleton<AssetDownloaderConfiguration>
{
    private const string DefaultContentDirectory = "Content";

    [Authored]
    private string _remoteHost = "";

    [Authored]
    private bool _useSubDirectory;

    /// <summary>The first part of every path there.</summary>
    [Authored]
    private string _subDirectory = "";

    [Authored]
    private bool _customContentDirectory;

    /// <summary>The folder below the user's, instead of "Content".</summary>
    [Authored]
    private string _contentDirectory = "";

    /// <summary>Sent with every question.</summary>
    [Authored]
    private string[] _signedCookiePairs = [];

    /// <summary>Empty without a server.</summary>
    public static string RemoteHost => Instance is not { _remoteHost.Length: > 0 } settings ? "" : settings._useSubDirectory && settings._subDirectory.Length > 0 ? $"{settings._remoteHost}/{settings._subDirectory}" : settings._remoteHost;

    public static string ContentDirectory => Instance is { _customContentDirectory: true, _contentDirectory.Length: > 0 } settings ? settings._contentDirectory : DefaultContentDirectory;

    public static string[] SignedCookiePairs => Instance?._signedCookiePairs ?? [];
}
