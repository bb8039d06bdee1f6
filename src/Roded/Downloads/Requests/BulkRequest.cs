using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Debugging;
using Roded.Pausing;

namespace Roded.Downloads.Requests;

/// <summary>Many files, one after the other, that are asked for as one.</summary>
public sealed class BulkRequest : AssetDownloadRequest, IReadOnlyCollection<string>, IEquatable<BulkRequest>
{
    private readonly string[] _paths;

    private int _requestsCompleted;

    public BulkRequest(string tag, IEnumerable<string> paths) : base("")
    {
        Tag = tag;
        _paths = [.. paths.Where(static path => !string.IsNullOrEmpty(path))];
        Array.ForEach(_paths, Enqueue);
    }

    public event Action<AssetDownloadRequest> OnFileStartDownload;

    public event Action<AssetDownloadRequest> OnChildRequestSucceeded;

    /// <summary>The name it is found by while it runs.</summary>
    public string Tag { get; }

    /// <summary>How many were asked for, with those that were named twice.</summary>
    public int ChildRequestCount => _paths.Length;

    public int Count => ChildRequestCount;

    /// <summary>The files in their order, each only once.</summary>
    public LinkedList<string> RequestQueue { get; } = new();

    /// <summary>Whether one failed file ends the whole request.</summary>
    public bool AbortOnChildRequestFailed { get; set; } = true;

    /// <summary>Null before the first and after the last.</summary>
    public AssetDownloadRequest ActiveRequest
    {
        get;
        private set
        {
            field = value;
            if (value is not null)
            {
                Guard.Raise(OnFileStartDownload, value);
            }
        }
    }

    /// <summary>The first that failed, or null.</summary>
    public AssetDownloadRequest FailingRequest { get; private set; }

    public override bool IsComplete => RequestQueue.Count == _requestsCompleted;

    /// <summary>One that runs already for the same files, or a new one.</summary>
    public static BulkRequest CreateOrGetRequest(string tag, IReadOnlyList<string> paths)
    {
        var request = new BulkRequest(tag, paths);
        return AssetDownloader.Instance?.GetBulkDownloadRequest(tag) is { } known && known.Equals(request) ? known : request;
    }

    /// <summary>Adds a file, unless the request has ended.</summary>
    public void Enqueue(string path)
    {
        if (string.IsNullOrEmpty(path) || RequestQueue.Contains(path))
        {
            return;
        }
        if (HasStarted && IsComplete)
        {
            throw new InvalidOperationException("You are trying to enqueue a request to a bulk download request that has already finished.");
        }
        RequestQueue.AddLast(path);
    }

    public bool IsWaiting(string path) => RequestQueue.Skip(_requestsCompleted + 1).Contains(path);

    public override AssetDownloadRequest GetFailingRequest() => FailingRequest;

    public override AssetDownloadRequest Clone(string relativePath) => throw new NotImplementedException("You can clone an instance of BulkRequest just a relative path");

    /// <summary>Whether both ask for the same files under the same name.</summary>
    public bool Equals(BulkRequest other) => other is not null && Tag == other.Tag && _paths.SequenceEqual(other._paths);

    public override bool Equals(object obj) => Equals(obj as BulkRequest);

    public override int GetHashCode() => System.HashCode.Combine(Tag, ChildRequestCount, _paths.FirstOrDefault());

    public IReadOnlyList<string> GetRelativeBundlePaths() => _paths;

    /// <summary>For who opens packs file by file: a step for each file. Ours are opened whole, so no step has anything to load.</summary>
    public IEnumerator GetBundleLoadEnumerator() => _paths.Select(static _ => (object)null).GetEnumerator();

    public IEnumerator<string> GetEnumerator() => _paths.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override bool AbortRequest()
    {
        if (ActiveRequest is { } active)
        {
            AssetDownloader.Instance?.AbortRequest(active);
        }
        return base.AbortRequest();
    }

    public override string ToString() => $"{GetType().Name}, IsChild:{IsChild} Count:{Count} Current: {ActiveRequest?.RelativePath ?? "No Active Request"}";

    protected internal override IEnumerator Send()
    {
        ResetState();
        (IsDownloading, HasStarted) = (true, true);
        for (var path = RequestQueue.First; path is not null; path = path.Next)
        {
            yield return new WaitIfPaused(waitForEndOfFrame: true);
            if (FindOrCreate(path.Value) is not { } child)
            {
                OnFail(FailReason.InvalidRequest);
            }
            else
            {
                ActiveRequest = child;
                child.OnProgressUpdated += OnChildProgress;
                child.OnFailed += OnChildFailed;
                yield return child.StartDownload();
            }
            if (Failed && AbortOnChildRequestFailed)
            {
                break;
            }
            _requestsCompleted++;
            if (ActiveRequest is { Failed: false } done)
            {
                Guard.Raise(OnChildRequestSucceeded, done);
            }
            ActiveRequest = null;
        }
        ActiveRequest = null;
        // Each file that has come was reported already.
        if (!Failed)
        {
            Progress = 1;
            OnSuccess();
        }
        OnComplete();
    }

    protected override void ResetState()
    {
        base.ResetState();
        (ActiveRequest, FailingRequest, _requestsCompleted) = (null, null, 0);
    }

    protected override void OnDisposed()
    {
        base.OnDisposed();
        (OnFileStartDownload, OnChildRequestSucceeded) = (null, null);
    }

    // A file of an unknown type doesn't hold up the others.
    private static AssetDownloadRequest FindOrCreate(string path)
    {
        if (AssetDownloader.Instance?.GetRequest(path) is { } known)
        {
            return known;
        }
        try
        {
            var request = CreateRequest(path);
            request.IsChild = true;
            return request;
        }
        catch (Exception exception) when (exception is InvalidOperationException or NotSupportedException)
        {
            Devorni.LogWarning(nameof(BulkRequest), exception.Message);
            return null;
        }
    }

    private void OnChildProgress(AssetDownloadRequest child)
    {
        Progress = (_requestsCompleted + child.Progress) / RequestQueue.Count;
        RaiseProgress();
    }

    private void OnChildFailed(AssetDownloadRequest child)
    {
        FailingRequest ??= child;
        OnFail(child.FailReason);
    }
}
