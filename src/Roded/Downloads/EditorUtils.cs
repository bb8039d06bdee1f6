using System;
using System.IO;
using Engine;
using Engine.Device;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Downloads;

/// <summary>The source of bundles for developers.</summary>
public enum BundleLocation
{
    Server = 0,

    /// <summary>Folders on this machine, which a file beside the game names.</summary>
    Config = 1,

    Ask = 2,
}

public static class AssetDownloaderPlayerSettings
{
    public static BundleLocation BundleLocation
    {
        get => (BundleLocation)Preferences.GetInt(nameof(BundleLocation));
        set
        {
            Preferences.SetInt(nameof(BundleLocation), (int)value);
            Preferences.Save();
        }
    }
}

/// <summary>Lets developers try bundles before they are on the server.</summary>
public static class EditorUtils
{
    public static string GetBundleUrl(string relativePath) => AssetDownloaderPlayerSettings.BundleLocation switch
    {
        BundleLocation.Server or BundleLocation.Ask => AssetLocator.GetRemoteUri(relativePath),
        BundleLocation.Config => GetUrlFromConfig(relativePath),
        _ => "",
    };

    private static string GetUrlFromConfig(string relativePath)
    {
        var name = Path.GetFileName(relativePath);
        var key = name.Contains("stickers", StringComparison.Ordinal) ? "STICKERS_BUNDLE_PATH" : name.Contains("zone", StringComparison.Ordinal) ? "ZONE_BUNDLE_PATH" : "ACTIVITIES_BUNDLE_PATH";
        var file = App.Options.ContentRoot + "/../config.json";
        var folders = (File.Exists(file) ? File.ReadAllText(file) : "").HashtableFromJson();
        return $"file://{Path.Combine(folders.GetValue(key, ""), name)}";
    }
}
