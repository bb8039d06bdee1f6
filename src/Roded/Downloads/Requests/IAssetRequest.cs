using System;
using System.Collections;
using Engine.Objects;

namespace Roded.Downloads.Requests;

/// <summary>A request for one file or many, as the downloader sees it.</summary>
public interface IAssetRequest
{
    event Action<AssetDownloadRequest> OnCompleted;

    event Action<AssetDownloadRequest> OnFailed;

    event Action<AssetDownloadRequest> OnProgressUpdated;

    string RelativePath { get; }

    /// <summary>Runs while it is its turn.</summary>
    Routine Routine { get; set; }

    /// <summary>A larger request has begun it, and it runs in the place of that.</summary>
    bool IsChild { get; set; }

    bool Failed { get; }

    bool IsComplete { get; }

    FailReason FailReason { get; }

    IEnumerator ProcessRequest();

    /// <summary>Whether anything was on its way.</summary>
    bool AbortRequest();

    AssetDownloadRequest StartDownload();
}
