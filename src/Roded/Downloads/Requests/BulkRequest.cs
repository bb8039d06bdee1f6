using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace Roded.Downloads.Requests;

/// <summary>Many files, one after the other, that are asked for as one.</summary>
public sealed class BulkRequest : AssetDownloadRequest, IReadOnlyCollection<string>
{
    private readonly string[] _paths;

    private int _requestsCompleted;
    private bool _isAborted;

    public BulkRequest(string tag, IEnumerable<string> paths) : base("")
    {
        Tag = tag;
        _paths = [.. paths.Where(static path => !string.IsNullOrEmpty(path)).Distinct()];
    }

    public event Action<AssetDownloadRequest> OnFileStartDownload;

    public event Action<AssetDownloadRequest> OnChildRequestSucceeded;

    /// <summary>The name it is found by while it runs.</summary>
    public string Tag { get; }

    public int Count => _paths.Length;

    /// <summary>One file that fails ends all.</summary>
    public bool AbortOnChildRequestFailed { get; set; } = true;

    /// <summary>Null before the first and after the last.</summary>
    public AssetDownloadRequest ActiveRequest { get; private set; }

    /// <summary>The first that failed, or null.</summary>
    public AssetDownloadRequest FailingRequest { get; private set; }

    public override bool IsComplete => HasStarted && _requestsCompleted == _paths.Length;

    public override float Progress => _paths.Length == 0 ? 1 : (_requestsCompleted + (ActiveRequest?.Progress ?? 0)) / _paths.Length;

    /// <summary>One that runs already for the same files, or a new one.</summary>
    public static BulkRequest CreateOrGetRequest(string tag, IReadOnlyList<string> paths)
        => AssetDownloader.Instance?.GetBulkDownloadRequest(tag) is { } known && known._paths.SequenceEqual(paths) ? known : new BulkRequest(tag, paths);

    public bool IsWaiting(string path) => Array.IndexOf(_paths, path) > _requestsCompleted;

    public IEnumerator<string> GetEnumerator() => _paths.AsEnumerable().GetEnumerator();

    public override void AbortRequest()
    {
        _isAborted = true;
        if (ActiveRequest is { } active)
        {
            active.AbortRequest();
        }
        else
        {
            base.AbortRequest();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        (OnFileStartDownload, OnChildRequestSucceeded) = (null, null);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void Begin()
    {
        (_requestsCompleted, FailingRequest, _isAborted) = (0, null, false);
        StartNext();
    }

    private void StartNext()
    {
        ActiveRequest = null;
        if (_requestsCompleted == _paths.Length)
        {
            if (!Failed)
            {
                Succeed();
            }
            Complete();
            return;
        }
        var path = _paths[_requestsCompleted];
        ActiveRequest = AssetDownloader.Instance?.GetRequest(path) ?? RequestFactory.CreateRequest(path);
        ActiveRequest.IsChild |= !ActiveRequest.HasStarted;
        ActiveRequest.OnProgressUpdated += _ => RaiseProgress();
        ActiveRequest.OnCompleted += OnChildCompleted;
        Guard.Raise(OnFileStartDownload, ActiveRequest);
        ActiveRequest.StartDownload();
    }

    private void OnChildCompleted(AssetDownloadRequest child)
    {
        if (child.Failed)
        {
            FailingRequest ??= child;
            Fail(child.FailReason);
            if (AbortOnChildRequestFailed || _isAborted)
            {
                ActiveRequest = null;
                Complete();
                return;
            }
        }
        else
        {
            Guard.Raise(OnChildRequestSucceeded, child);
        }
        _requestsCompleted++;
        // The next frame is soon enough, and many that are here already must not wait inside each other.
        FrameHooks.DelayCall.ByOneFrame(StartNext);
    }
}
