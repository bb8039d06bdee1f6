using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Objects;
using Roded.Downloads.Requests;
using Roded.Localization;
using Roded.Networking;
using Roded.Patterns.Singleton;
using Roded.Services;

namespace Roded.Downloads;

/// <summary>The state of a download. One that waits counts as running.</summary>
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
    // The running requests, with the number of their attempt.
    private readonly Dictionary<AssetDownloadRequest, int> _activeDownloadRequests = [];
    private readonly List<AssetDownloadRequest> _pendingRequestQueue = [];
    private readonly List<AssetDownloadRequest> _yieldedRequests = [];

    private int _tries;
    private int _maxConcurrentRequests = -1;
    private bool _isYieldingRequests;

    public IReadOnlyCollection<AssetDownloadRequest> ActiveDownloadRequests => _activeDownloadRequests.Keys;

    public bool IsDownloading => AllocatedRequestSlots > 0;

    /// <summary>New ones are held back until <see cref="ResumeYieldedRequests"/>.</summary>
    public bool IsYieldingRequests => _isYieldingRequests;

    /// <summary>-1 for as many as come.</summary>
    public int MaxConcurrentRequests => _maxConcurrentRequests;

    // Requests that belong to a larger one run in its slot.
    private int AllocatedRequestSlots => _activeDownloadRequests.Keys.Count(static request => !request.IsChild);

    private bool IsFull => _maxConcurrentRequests > 0 && AllocatedRequestSlots >= _maxConcurrentRequests;

    /// <summary>"intro.mp4" in French is "intro_fr.mp4".</summary>
    public static string GetLocalizedBundleName(string bundleName, string locale)
        => $"{Path.ChangeExtension(bundleName, null)}_{locale.ToLowerInvariant()}{Path.GetExtension(bundleName)}";

    /// <summary>The name of the bundle in the player's language, if there is one.</summary>
    public static string GetLocalizedBundleName(string bundleName)
        => CoreServices.Get<ILocalizationService>()?.Locale is { } locale ? GetLocalizedBundleName(bundleName, locale.ID) : bundleName;

    public static string GetDownloadFailureErrorMessage(FailReason reason) => ErrorMessages.GetDownloadFailureErrorMessage(reason);

    public static bool FileExists(string filePath) => Files.Exists(filePath);

    /// <summary>Deletes the downloaded file. One that came with the game stays.</summary>
    public static void DeleteBundle(string bundleName) => Files.PersistentAssets.Delete(AssetLocator.GetBundlePath(bundleName));

    /// <summary>If the file has been requested already, both requests get the same answer.</summary>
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
        if (FindInRequests<AssetDownloadRequest>(other => other == request && !other.IsDone) is null)
        {
            Admit(request);
        }
    }

    /// <summary>The first of its kind, those that run before those that wait; null when there is none.</summary>
    public T FindInRequests<T>(Predicate<T> predicate) where T : AssetDownloadRequest
        => _activeDownloadRequests.Keys.Concat(_pendingRequestQueue).Concat(_yieldedRequests).OfType<T>().FirstOrDefault(request => predicate(request));

    /// <summary>Null if the file wasn't requested, or has just come: a request that is over can't be waited for.</summary>
    public AssetDownloadRequest GetRequest(string relativeBundlePath)
        => FindInRequests<AssetDownloadRequest>(request => request is not BulkRequest && request.RelativePath == relativeBundlePath && !request.IsDone);

    /// <inheritdoc cref="GetRequest"/>
    public BulkRequest GetBulkDownloadRequest(string tag) => FindInRequests<BulkRequest>(request => request.Tag == tag && !request.IsDone);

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
        _maxConcurrentRequests = maxConcurrentRequests;
        StartNext();
    }

    public void YieldNewRequests() => _isYieldingRequests = true;

    public void ResumeYieldedRequests()
    {
        _isYieldingRequests = false;
        var held = _yieldedRequests.ToArray();
        _yieldedRequests.Clear();
        Array.ForEach(held, Admit);
    }

    /// <summary>Cancels the requests that haven't begun; their callbacks report a failure.</summary>
    public void ClearRequestQueue() => AbortAll(_pendingRequestQueue);

    /// <summary>Whether it was waiting there.</summary>
    public bool RemoveQueuedRequest(AssetDownloadRequest request) => _pendingRequestQueue.Remove(request);

    public void AbortRequest(AssetDownloadRequest request)
    {
        if (_activeDownloadRequests.Remove(request) | _pendingRequestQueue.Remove(request) | _yieldedRequests.Remove(request))
        {
            request.AbortRequest();
            StartNext();
        }
    }

    public void AbortAllRequests()
    {
        var active = _activeDownloadRequests.Keys.ToList();
        _activeDownloadRequests.Clear();
        AbortAll(active);
        AbortAll(_pendingRequestQueue);
        AbortAll(_yieldedRequests);
    }

    /// <param name="callback">Is told whether the server is there.</param>
    public void ValidateServer(AssetDownloadRequest request, Action<bool> callback) => StartRoutine(ValidateServerAsync(request, callback));

    /// <inheritdoc cref="ValidateServer"/>
    public IEnumerator ValidateServerAsync(AssetDownloadRequest request, Action<bool> callback)
    {
        var answer = default(WebRequest);
        WebRequest.Head(request.GetRemoteUri(), new AssetDownloadRequestHeaders().Headers, ended => answer = ended);
        while (answer is null)
        {
            yield return null;
        }
        callback?.Invoke(answer.Result == WebRequestResult.Success);
    }

    /// <param name="callback">Is told the hash of the server's version.</param>
    public void RequestServerHash(AssetDownloadRequest request, Action<string> callback) => RequestServerHashCoroutine(request, callback);

    /// <inheritdoc cref="RequestServerHash"/>
    public Routine RequestServerHashCoroutine(AssetDownloadRequest request, Action<string> callback) => StartRoutine(request.RequestServerHashAsync(callback));

    /// <param name="callback">Told whether the server has another one than is here.</param>
    public void ValidateUpToDate(AssetDownloadRequest request, Action<bool> callback) => StartRoutine(request.ValidateUpToDateAsync(callback));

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

    private static void AbortAll(List<AssetDownloadRequest> requests)
    {
        var all = requests.ToArray();
        requests.Clear();
        Array.ForEach(all, static request => request.AbortRequest());
    }

    private IEnumerator RequestWrapperRoutine(AssetDownloadRequest request)
    {
        if (_isYieldingRequests)
        {
            _yieldedRequests.Add(request);
            yield break;
        }
        if (!request.IsChild && IsFull)
        {
            _pendingRequestQueue.Add(request);
            yield break;
        }
        var number = ++_tries;
        _activeDownloadRequests[request] = number;
        try
        {
            yield return ((IAssetRequest)request).ProcessRequest();
        }
        finally
        {
            // Also for one that was stopped, or broke. It may have been begun anew meanwhile.
            if (_activeDownloadRequests.GetValueOrDefault(request) == number)
            {
                _activeDownloadRequests.Remove(request);
                if (request.IsDownloading)
                {
                    request.EndBroken();
                }
            }
            StartNext();
        }
    }

    private void Admit(AssetDownloadRequest request) => request.Routine = StartRoutine(RequestWrapperRoutine(request));

    private void StartNext()
    {
        while (_pendingRequestQueue.Count > 0 && !IsFull)
        {
            var next = _pendingRequestQueue[0];
            _pendingRequestQueue.RemoveAt(0);
            Admit(next);
        }
    }
}
