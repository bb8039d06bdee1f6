using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Roded.Downloads.Requests;
using Roded.Localization;
using Roded.Patterns.Singleton;
using Roded.Services;

namespace Roded.Downloads;

/// <summary>What becomes of a file; a waiting one counts as being fetched.</summary>
[Flags]
public enum AssetDownloadState
{
    NoState = 0,
    NotStarted = 2,
    Cached = 4,
    Queued = 8,
    Yielded = 16,
    Downloading = 32,
}

/// <summary>Lets as many requests run side by side as there may be, and the others wait for their turn.</summary>
public sealed class AssetDownloader : SingletonComponent<AssetDownloader>
{
    private readonly HashSet<AssetDownloadRequest> _activeDownloadRequests = [];
    private readonly List<AssetDownloadRequest> _pendingRequestQueue = [];
    private readonly List<AssetDownloadRequest> _yieldedRequests = [];

    private int _allocatedRequestSlots;

    public IReadOnlyCollection<AssetDownloadRequest> ActiveDownloadRequests => _activeDownloadRequests;

    public bool IsDownloading => _allocatedRequestSlots > 0;

    /// <summary>New ones are held back until <see cref="ResumeYieldedRequests"/>.</summary>
    public bool IsYieldingRequests { get; private set; }

    /// <summary>-1 for as many as come.</summary>
    public int MaxConcurrentRequests { get; private set; } = -1;

    private IEnumerable<AssetDownloadRequest> All => _activeDownloadRequests.Concat(_pendingRequestQueue).Concat(_yieldedRequests);

    /// <summary>"intro.mp4" in French is "intro_fr.mp4".</summary>
    public static string GetLocalizedBundleName(string bundleName, string locale)
        => $"{Path.ChangeExtension(bundleName, null)}_{locale.ToLowerInvariant()}{Path.GetExtension(bundleName)}";

    /// <summary>In the player's language, if there is one.</summary>
    public static string GetLocalizedBundleName(string bundleName)
        => CoreServices.Get<ILocalizationService>()?.Locale is { } locale ? GetLocalizedBundleName(bundleName, locale.ID) : bundleName;

    /// <summary>One that somebody has asked for already answers both.</summary>
    public void Download(AssetDownloadRequest request)
    {
        if (request is not BulkRequest)
        {
            if (string.IsNullOrEmpty(request.RelativePath))
            {
                throw new ArgumentNullException(nameof(request), "You can't start a request without defining it's FilePath.");
            }
            if (GetRequest(request.RelativePath) is { } known && known != request)
            {
                AssetDownloadRequest.CombineCallbacks(known, request);
                request.Dispose();
                return;
            }
        }
        Admit(request);
    }

    /// <summary>Null for a path that nobody has asked for.</summary>
    public AssetDownloadRequest GetRequest(string relativeBundlePath) => All.FirstOrDefault(request => request is not BulkRequest && request.RelativePath == relativeBundlePath);

    public BulkRequest GetBulkDownloadRequest(string tag) => All.OfType<BulkRequest>().FirstOrDefault(request => request.Tag == tag);

    public AssetDownloadState GetRequestState(string assetPath) => GetRequest(assetPath) switch
    {
        null => AssetDownloadState.NotStarted,
        var held when _yieldedRequests.Contains(held) => AssetDownloadState.Yielded,
        _ => AssetDownloadState.Downloading,
    };

    public void SetMaxConcurrentRequests(int maxConcurrentRequests)
    {
        if (maxConcurrentRequests == 0)
        {
            throw new ArgumentException("The value for maxConcurrentRequests MUST be bigger then 0 or -1 for unlimited requests.", nameof(maxConcurrentRequests));
        }
        MaxConcurrentRequests = maxConcurrentRequests;
        StartNext();
    }

    public void YieldNewRequests() => IsYieldingRequests = true;

    public void ResumeYieldedRequests()
    {
        IsYieldingRequests = false;
        var held = _yieldedRequests.ToArray();
        _yieldedRequests.Clear();
        Array.ForEach(held, Admit);
    }

    public void AbortRequest(AssetDownloadRequest request)
    {
        // One that runs tells its end itself.
        if (_pendingRequestQueue.Remove(request) | _yieldedRequests.Remove(request) || _activeDownloadRequests.Contains(request))
        {
            request.AbortRequest();
        }
    }

    public void AbortAllRequests()
    {
        foreach (var request in All.ToArray())
        {
            AbortRequest(request);
        }
    }

    protected override void OnAppPauseChanged(bool isPaused)
    {
        if (isPaused)
        {
            AbortAllRequests();
        }
    }

    protected override void Clear()
    {
        base.Clear();
        AbortAllRequests();
    }

    private void Admit(AssetDownloadRequest request)
    {
        if (IsYieldingRequests)
        {
            _yieldedRequests.Add(request);
        }
        else if (!request.IsChild && MaxConcurrentRequests > 0 && _allocatedRequestSlots >= MaxConcurrentRequests)
        {
            _pendingRequestQueue.Add(request);
        }
        else
        {
            // Those that a larger request has begun run in its place.
            _allocatedRequestSlots += request.IsChild ? 0 : 1;
            _activeDownloadRequests.Add(request);
            request.Send(() =>
            {
                _activeDownloadRequests.Remove(request);
                _allocatedRequestSlots -= request.IsChild ? 0 : 1;
                StartNext();
            });
        }
    }

    private void StartNext()
    {
        while (_pendingRequestQueue.Count > 0 && (MaxConcurrentRequests < 0 || _allocatedRequestSlots < MaxConcurrentRequests))
        {
            var next = _pendingRequestQueue[0];
            _pendingRequestQueue.RemoveAt(0);
            Admit(next);
        }
    }
}
