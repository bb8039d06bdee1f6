using System;
using Engine;
using Engine.Device;
using Roded.Networking;
using Roded.Platforms;

namespace Roded.Downloads;

/// <summary>Where a file lies on the server, and which bundles are made for this system.</summary>
public static class AssetLocator
{
    private const string Bundles = "Bundles";

    private static string PlatformPrefix => $"{Bundles}/{PlatformDirectoryResolver.GetPlatformName(DeviceFacts.Platform)}";

    /// <summary>Null without a server.</summary>
    public static string GetRemoteUri(string path)
        => AssetDownloaderConfiguration.RemoteHost is { Length: > 0 } host ? WebRequest.MakeAddress(host, $"{App.Options.Version}/dev/{path}") : null;

    public static bool IsBundle(string filePath) => filePath?.StartsWith(Bundles, StringComparison.Ordinal) == true;

    public static bool BundleIsForCurrentPlatform(string filename) => filename?.StartsWith(PlatformPrefix, StringComparison.Ordinal) == true;

    /// <summary>A bundle's bare name, or its path already.</summary>
    public static string GetBundlePath(string path) => path.Contains(PlatformPrefix, StringComparison.Ordinal) ? path : $"{PlatformPrefix}/{path}";
}
