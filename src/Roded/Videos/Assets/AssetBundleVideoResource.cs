using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Content;
using Engine.Device;
using Engine.Films;
using Engine.Objects;
using Roded.Platforms;
using Roded.Services;

namespace Roded.Videos.Assets;

/// <summary>A film that came later, in a bundle of its own.</summary>
public sealed class AssetBundleVideoResource : VideoResource, IDisposable
{
    private const string PlatformPlaceholder = "${Application.platform}";

    /// <summary>Below the folder of the player or of the game.</summary>
    [Authored]
    private string _assetBundlePath = "";

    /// <summary>The film's name there.</summary>
    [Authored]
    private string _assetKey = "";

    private Bundle _assetBundle;
    private Film _videoClip;

    [AliveOrNull]
    public static Bundle GetLoadedAssetBundle(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        return Bundle.All.FirstOrDefault(bundle => string.Equals(bundle.Name, name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>The path of the downloaded bundle, or else of the one that came with the game; null if there is neither.</summary>
    public static string GetAssetBundlePath(string relativePath)
    {
        ArgumentNullException.ThrowIfNull(relativePath);
        var platform = CoreServices.TryGet<IPlatformService>(out var service) ? PlatformDirectoryResolver.GetPlatformName(service.Type) : "";
        var path = relativePath.Replace(PlatformPlaceholder, platform, StringComparison.Ordinal);
        var downloaded = UserFiles.PathOf(path);
        if (File.Exists(downloaded))
        {
            return downloaded;
        }
        var builtIn = Path.Combine(App.Options.ContentRoot, path);
        return FileExistsInStreamingAssets(builtIn) ? builtIn : null;
    }

    public static bool FileExistsInStreamingAssets(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        return CoreServices.TryGet<IApplicationService>(out var application) && application.StreamingAssets?.FileExists(uri) == true;
    }

    [AliveOrNull]
    public override Film GetVideoClip()
    {
        if (_assetBundle is null && _assetBundlePath.Length > 0)
        {
            _assetBundle = GetLoadedAssetBundle(Path.GetFileName(_assetBundlePath)) ?? (GetAssetBundlePath(_assetBundlePath) is { } path ? TryOpen(path) : null);
        }
        if (!Alive(_videoClip) && _assetBundle?.Names.FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == _assetKey) is { } file)
        {
            _videoClip = Resources.Load<Film>(Path.ChangeExtension(file, null));
        }
        return IfAlive(_videoClip);
    }

    public void Unload() => _videoClip = null;

    public void Dispose()
    {
        Unload();
        _assetBundle?.Close();
        _assetBundle = null;
    }

    // Without a bundle the film ends at once, as somebody may wait for its end.
    private static Bundle TryOpen(string path)
    {
        try
        {
            return Bundle.Open(path);
        }
        catch (Exception exception) when (exception is ContentException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning(exception.Message);
            return null;
        }
    }
}
