using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using Roded.Networking;

namespace Roded.Downloads.Requests;

/// <summary>
/// Keeps one file like the server's: what is the same isn't fetched again, and an old one stays until the new one is whole.
/// A routine can wait for it.
/// </summary>
public class AssetDownloadRequest(string relativePath) : IWaitable, IDisposable
{
    // The server has nothing newer.
    private const int NotModified = 304;

    private Transfer _transfer;
    private Action _ended;

    /// <summary>Once, however it ends.</summary>
    public event Action<AssetDownloadRequest> OnCompleted;

    public event Action<AssetDownloadRequest> OnFailed;

    public event Action<AssetDownloadRequest> OnProgressUpdated;

    public event Action<AssetDownloadRequest> OnSucceeded;

    /// <summary>Its place below the content folder, here and on the server.</summary>
    public string RelativePath { get; } = relativePath;

    public FailReason FailReason { get; protected set; }

    public bool Failed => FailReason != FailReason.None;

    public bool HasStarted { get; private set; }

    public bool IsDownloading { get; private set; }

    public virtual bool IsComplete => HasStarted && !IsDownloading && !Failed;

    public bool IsDone => HasStarted && !IsDownloading;

    /// <summary>0 to 1.</summary>
    public virtual float Progress => IsComplete ? 1 : _transfer?.Progress ?? 0;

    /// <summary>A larger request has begun it.</summary>
    public bool IsChild { get; set; }

    public string RemoteUri => AssetLocator.GetRemoteUri(RelativePath);

    /// <summary>Whoever listens to one listens to the other from then on.</summary>
    public static void CombineCallbacks(AssetDownloadRequest into, AssetDownloadRequest from)
    {
        ArgumentNullException.ThrowIfNull(into);
        ArgumentNullException.ThrowIfNull(from);
        into.OnCompleted += from.OnCompleted;
        into.OnFailed += from.OnFailed;
        into.OnProgressUpdated += from.OnProgressUpdated;
        into.OnSucceeded += from.OnSucceeded;
    }

    /// <summary>Also again, after it has failed.</summary>
    public AssetDownloadRequest StartDownload()
    {
        if (!IsDownloading && (!HasStarted || Failed))
        {
            AssetDownloader.Instance?.Download(this);
        }
        return this;
    }

    /// <summary>What has come of it stays for the next time.</summary>
    public virtual void AbortRequest()
    {
        if (_transfer is not null)
        {
            _transfer.Cancel();
        }
        else
        {
            Fail(FailReason.Cancelled);
            Complete();
        }
    }

    /// <summary>Nobody hears of it any more.</summary>
    public virtual void Dispose()
    {
        (OnCompleted, OnFailed, OnProgressUpdated, OnSucceeded) = (null, null, null, null);
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{GetType().Name}, IsChild:{IsChild} Current: {RelativePath}";

    /// <param name="ended">Called when its place is free for another.</param>
    internal void Send(Action ended)
    {
        (_ended, HasStarted, IsDownloading, FailReason) = (ended, true, true, FailReason.None);
        Begin();
    }

    protected virtual void Begin()
    {
        var (hash, local) = (GetServerHash(), Files.GetLocalPath(RelativePath));
        var known = local.Length > 0 ? CryptographyHelper.Md5(local) : "";
        // What came with the game is as good.
        if (Files.GetAssetLocationOnDisk(RelativePath) == DownloadAssetLocation.StreamingAssets || (known.Length > 0 && known == hash))
        {
            Succeed();
            Complete();
            return;
        }
        var headers = new Dictionary<string, string>();
        if (known.Length > 0)
        {
            headers["If-None-Match"] = $"\"{known}\"";
        }
        if (AssetDownloaderConfiguration.SignedCookiePairs is { Length: > 0 } cookies)
        {
            headers["Cookie"] = string.Join(';', cookies);
        }
        _transfer = Transfer.Start(new TransferOrder(RemoteUri, Files.PersistentAssets, RelativePath) { Hash = hash, Headers = headers }, OnEnded);
        Roded.FrameHooks.UpdateRunner.UpdateCallback += Watch;
    }

    protected void Succeed()
    {
        IsDownloading = false;
        Guard.Raise(OnSucceeded, this);
    }

    protected void Fail(FailReason reason)
    {
        if (Failed)
        {
            return;
        }
        Devorni.LogWarning(nameof(AssetDownloadRequest), $"Download failed ({RelativePath}): {reason}");
        (FailReason, HasStarted) = (reason, true);
        IsDownloading = false;
        Guard.Raise(OnFailed, this);
    }

    protected void Complete()
    {
        IsDownloading = false;
        var ended = _ended;
        (_ended, _transfer) = (null, null);
        ended?.Invoke();
        Guard.Raise(OnCompleted, this);
        Dispose();
    }

    protected void RaiseProgress() => Guard.Raise(OnProgressUpdated, this);

    // What the list says, unless this is the list.
    private string GetServerHash() => RelativePath == ServerManifest.Filename || ManifestManager.ServerManifest?.GetHash(RelativePath) is not { Length: 32 } hash ? "" : hash;

    private void Watch()
    {
        if (_transfer?.Received > 0)
        {
            RaiseProgress();
        }
    }

    private void OnEnded(Transfer transfer)
    {
        Roded.FrameHooks.UpdateRunner.UpdateCallback -= Watch;
        if (transfer.Result == TransferResult.Success || transfer.ResponseCode == NotModified)
        {
            Succeed();
        }
        else
        {
            Fail(transfer.Result switch
            {
                TransferResult.Cancelled => FailReason.Cancelled,
                TransferResult.StorageError => FailReason.DiskFull,
                TransferResult.ConnectionError => Reachability.IsInternetReachable ? FailReason.TimeOut : FailReason.CannotConnectToInternet,
                _ => FailReason.InvalidResponse,
            });
        }
        Complete();
    }
}

/// <summary>One whose file can be had as something more than a file.</summary>
public abstract class AssetDownloadRequest<T>(string relativePath) : AssetDownloadRequest(relativePath)
{
    /// <summary>Only of one that has come.</summary>
    public T GetRequestContents()
        => IsComplete ? Read(Files.GetLocalPath(RelativePath)) : throw new InvalidOperationException($"The request has not finished downloading; nothing can be read from {RelativePath}");

    protected abstract T Read(string file);
}
