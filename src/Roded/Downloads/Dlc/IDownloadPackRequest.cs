using System;
using System.Collections.Generic;

namespace Roded.Downloads.Dlc;

public enum RequestStatus
{
    None = 0,
    InProgress = 1,
    Success = 2,
    Failure = 3,
}

/// <summary>A pack, or several, on the way onto the device.</summary>
public interface IDownloadPackRequest : IDisposable
{
    event Action<IDownloadPackRequest> Succeeded;

    /// <summary>Raised with the name of the pack.</summary>
    event Action<string, RequestError> Failed;

    event Action<IDownloadPackRequest> Updated;

    string PackName { get; }

    RequestStatus Status { get; }

    /// <summary>The paths of all bundles; null before the end.</summary>
    IReadOnlyList<PackPathData> BundlePaths { get; }

    /// <summary>Null when nothing went wrong.</summary>
    RequestError Error { get; }

    /// <summary>0 to 1.</summary>
    float DownloadProgress { get; }

    ulong DownloadedBytes { get; }

    ulong TotalBytes { get; }

    /// <summary>Null when nothing had to be fetched.</summary>
    TelemetryData TelemetryData { get; }

    bool FireStartTelemetryEvent { get; set; }

    void DownloadAsync(
        Action<IDownloadPackRequest> succeeded, Action<string, RequestError> failed, Action<IDownloadPackRequest> updated, bool downloadIfMissing, bool displayErrorPopups);

    void DownloadSync(
        Action<IDownloadPackRequest> succeeded, Action<string, RequestError> failed, Action<IDownloadPackRequest> updated, bool downloadIfMissing, bool displayErrorPopups);

    void Cancel();

    void AddError(RequestErrorType type, string message);

    /// <summary>A request that is part of a larger one leaves it to that to tell of the end.</summary>
    void AddParent(IDownloadPackRequest parent);
}
