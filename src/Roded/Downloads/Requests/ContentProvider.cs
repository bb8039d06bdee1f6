using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Analytics;
using Roded.Debugging;
using Roded.FrameHooks;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Networking;
using Roded.Services;

namespace Roded.Downloads.Requests;

/// <summary>
/// Keeps pictures and films from servers, so that each is downloaded only once. Those that weren't needed in this run can be deleted. Each
/// request is told of its end, with or without success.
/// </summary>
public sealed class ContentProvider
{
    private const string Tag = nameof(ContentProvider);

    /// <summary>With less room than this, in bytes, nothing more is kept.</summary>
    private const long LeastFreeSpace = 1_000_000;

    internal static DownloadFolder Folder { get; } = new("MediaCache");

    private readonly Dictionary<string, string> _paths = [];

    // By the file that each makes: two for the same share one transfer.
    private readonly Dictionary<string, (CachedDownloadRequest Request, List<Action> Waiting)> _running = [];

    // By their files: pictures are unpacked beside the game. Null where there is none in the file.
    private readonly Dictionary<string, Task<Texture>> _unpacked = [];

    private readonly HashSet<string> _kept = [];
    private int _cleanupCount;
    private int _cleanupsRequired;
    private bool _canSaveToDevice = true;

    /// <summary>Raised when the file is there, whether downloaded or kept.</summary>
    public event Action<CachedDownloadRequest> DownloadCompleted;

    public event Action<CachedDownloadRequest> DownloadFailed;

    /// <summary>How many have been asked for in this run and are there.</summary>
    public int TextureCount => _paths.Count;

    /// <param name="parameters">May be null.</param>
    public static void LogTelemetryEvent(string eventName, Dictionary<string, string> parameters)
    {
        ArgumentNullException.ThrowIfNull(eventName);
        RodedTelemetry.LogDebug(eventName, parameters);
    }

    /// <param name="completed">Called when it is over; for a kept one before this returns.</param>
    /// <param name="cleanup">Says as well that nothing else is needed; see <see cref="QueueCachedAssetsCleanup"/>.</param>
    public void Download(string uri, Action completed = null, CleanupCacheRequestInfo cleanup = null)
    {
        ArgumentNullException.ThrowIfNull(uri);
        var request = new CachedDownloadRequest(uri, Folder);
        _kept.Add(CachedDownloadRequest.ToName(request.RemoteUri));
        if (cleanup is not null)
        {
            cleanup.Uri = uri;
            QueueCachedAssetsCleanup(cleanup);
        }
        if (_running.TryGetValue(request.LocalPath, out var running))
        {
            running.Waiting.Add(() => Remember(request));
            running.Waiting.Add(completed);
            return;
        }
        _running[request.LocalPath] = (request, [completed]);
        request.Completed += OnCompleted;
        request.Failed += OnFailed;
        if (File.Exists(request.LocalPath) || CanSaveToDevice(request))
        {
            request.Send();
        }
        else
        {
            End(request, DownloadFailed);
        }
    }

    /// <summary>Null for one that hasn't been asked for.</summary>
    [AliveOrNull]
    public Texture GetTextureForUri(string uri)
    {
        ArgumentException.ThrowIfNullOrEmpty(uri);
        return LocalPath(uri) is { Length: > 0 } path ? LoadTexture(path) : null;
    }

    [AliveOrNull]
    public Texture GetTextureForRemoteUri(string uri)
    {
        if (string.IsNullOrEmpty(uri))
        {
            return null;
        }
        var texture = GetTextureForUri(uri);
        if (!Alive(texture))
        {
            Devorni.LogWarning(Tag, uri);
        }
        return texture;
    }

    /// <summary>Empty for one that hasn't been asked for.</summary>
    public string LocalPath(string uri) => Uri.TryCreate(uri, UriKind.Absolute, out var address) ? _paths.GetValueOrDefault(address.AbsoluteUri, "") : "";

    public bool IsAssetAvailable(string uri) => File.Exists(LocalPath(uri));

    /// <summary>
    /// One of the caller's own; an empty one when there is no picture in the file. Of a mask only counts how dense it is: its colour is white.
    /// </summary>
    public Texture LoadTexture(string filePath)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        var picture = Unpack(filePath).Result;
        if (!Alive(picture))
        {
            return new Texture(0, 0);
        }
        var texture = new Texture(picture.Width, picture.Height, picture.Name);
        picture.Pixels.CopyTo(texture.Pixels, 0);
        return texture;
    }

    private Task<Texture> Unpack(string filePath)
        => _unpacked.TryGetValue(filePath, out var unpacked) ? unpacked : _unpacked[filePath] = Task.Run(() => Read(filePath));

    [AliveOrNull]
    private static Texture Read(string filePath)
    {
        // Films are none, and large.
        if (!File.Exists(filePath) || PictureFile.SizeOf(filePath) is null)
        {
            return null;
        }
        var texture = PictureFile.Read(File.ReadAllBytes(filePath), Path.GetFileNameWithoutExtension(filePath));
        if (!Alive(texture))
        {
            // The next start asks for it again.
            Folder.Delete(Path.GetRelativePath(Folder.Root, filePath).Replace(Path.DirectorySeparatorChar, '/'));
        }
        else if (filePath.Contains("mask", StringComparison.OrdinalIgnoreCase))
        {
            foreach (ref var pixel in texture.Pixels.AsSpan())
            {
                pixel = new Color32(byte.MaxValue, byte.MaxValue, byte.MaxValue, pixel.A);
            }
        }
        return texture;
    }

    /// <summary>Says that another caller will list the files that it needs, before which nothing may be deleted.</summary>
    public void RequiresCachedAssetCleanup() => _cleanupsRequired++;

    /// <summary>Lists the files that a caller needs. When all callers have done so, the rest of the folder is deleted.</summary>
    public void QueueCachedAssetsCleanup(CleanupCacheRequestInfo cleanup)
    {
        ArgumentNullException.ThrowIfNull(cleanup);
        if (cleanup.Uri is { } uri && Uri.TryCreate(uri, UriKind.Absolute, out var address))
        {
            _kept.Add(CachedDownloadRequest.ToName(address));
        }
        _cleanupCount++;
        if (_cleanupCount >= _cleanupsRequired)
        {
            CleanUp(cleanup.BaseUri);
        }
    }

    /// <summary>Keeps a file that may be needed later.</summary>
    public void Keep(string uri)
    {
        if (Uri.TryCreate(uri, UriKind.Absolute, out var address))
        {
            _kept.Add(CachedDownloadRequest.ToName(address));
        }
    }

    /// <summary>For a file that turned out to hold nothing to show: the next request fetches it again.</summary>
    public void Forget(CachedDownloadRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        _paths.Remove(request.RemoteUri.AbsoluteUri);
        Folder.Delete(CachedDownloadRequest.ToName(request.RemoteUri));
    }

    private void CleanUp(string baseUri)
    {
        if (!Uri.TryCreate(baseUri, UriKind.Absolute, out var address) || CachedDownloadRequest.ToName(address) is not { } name || name.LastIndexOf('/') is not (> 0 and var end))
        {
            return;
        }
        foreach (var file in Folder.Files.Where(file => file.LastIndexOf('/') == end && file.StartsWith(name[..(end + 1)], StringComparison.Ordinal) && !_kept.Contains(file)).ToArray())
        {
            Folder.Delete(file);
        }
    }

    private bool CanSaveToDevice(CachedDownloadRequest request)
    {
        if (_canSaveToDevice && (CoreServices.Get<IHardwareService>()?.GetDevice<IStorage>()?.AvailableFreeSpace ?? 0) <= LeastFreeSpace)
        {
            _canSaveToDevice = false;
            LogTelemetryEvent("RodedNetworkHubImageDiskWriteFail", new Dictionary<string, string> { ["Error"] = "DiskFull", ["Filename"] = request.RemoteUri.AbsoluteUri });
        }
        return _canSaveToDevice;
    }

    private void OnCompleted(CachedDownloadRequest request)
    {
        if (request.LoadedFromCache)
        {
            _ = Unpack(request.LocalPath);
            Take(request);
            return;
        }
        Devorni.Log(Tag, $"Saved {request.RemoteUri}");
        _unpacked.Remove(request.LocalPath);
        Unpack(request.LocalPath).OnMainThread(_ => Take(request));
    }

    private void Take(CachedDownloadRequest request)
    {
        if (File.Exists(request.LocalPath))
        {
            Remember(request);
            End(request, DownloadCompleted);
        }
        else
        {
            OnFailed(request);
        }
    }

    private void OnFailed(CachedDownloadRequest request)
    {
        Devorni.LogWarning(Tag, request.RemoteUri.AbsoluteUri);
        LogTelemetryEvent("RodedNetworkHubImageDownloadFailed", new Dictionary<string, string>
        {
            ["Error"] = request.Error,
            ["ErrorCode"] = request.ResponseCode.ToString(CultureInfo.InvariantCulture),
            ["Filename"] = request.RemoteUri.AbsoluteUri,
        });
        End(request, DownloadFailed);
    }

    private void Remember(CachedDownloadRequest request)
    {
        if (File.Exists(request.LocalPath))
        {
            _paths[request.RemoteUri.AbsoluteUri] = request.LocalPath;
        }
    }

    private void End(CachedDownloadRequest request, Action<CachedDownloadRequest> told)
    {
        _running.Remove(request.LocalPath, out var running);
        foreach (var waiting in running.Waiting.Where(static waiting => waiting is not null))
        {
            Guard.Run(waiting);
        }
        Guard.Raise(told, request);
    }

    /// <summary>The files that a caller needs, and the folder in which all others can be deleted.</summary>
    /// <param name="baseUri">An address in that folder.</param>
    public sealed class CleanupCacheRequestInfo(string baseUri)
    {
        public string BaseUri { get; } = baseUri;

        /// <summary>Null until something is asked for.</summary>
        public string Uri { get; set; }
    }
}
