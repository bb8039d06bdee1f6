using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Networking;

namespace Roded.Downloads.Dlc;

/// <summary>The download of a pack: its running and waiting bundles, and its progress.</summary>
public sealed class PackWebRequestData(string packName, ulong totalPackBytes, TelemetryData telemetryData)
{
    public string PackName { get; } = packName;

    public List<ContentWebRequestData> ActiveRequests { get; } = [];

    public Queue<ContentWebRequestData> QueuedRequests { get; } = new();

    public ulong CompletedDownloadBytes { get; set; }

    public ulong TotalPackBytes { get; } = totalPackBytes;

    public TelemetryData TelemetryData { get; } = telemetryData;

    /// <summary>The error of the last bundle that failed.</summary>
    internal (RequestErrorType Type, int Code, string Message) Error { get; set; }

    /// <summary>Is told the progress, from 0 to 1.</summary>
    internal Action<float> Updated { get; init; }

    /// <summary>Called once, when all bundles have ended.</summary>
    internal Action<RequestErrorType, int, string> Ended { get; init; }

    /// <summary>0 to 1.</summary>
    public float GetDownloadProgress()
        => TotalPackBytes == 0 ? 0 : MathF.Min((CompletedDownloadBytes + (ulong)ActiveRequests.Sum(static request => (long)request.DownloadedBytes)) / (float)TotalPackBytes, 1);
}

/// <summary>The download of a bundle.</summary>
public sealed class ContentWebRequestData(DLCManifestFileData file, TransferOrder order, TelemetryData telemetryData)
{
    public DLCManifestFileData File { get; } = file;

    public TransferOrder Order { get; } = order;

    /// <summary>Null while it waits.</summary>
    public Transfer WebRequest { get; set; }

    public ulong DownloadedBytes { get; set; }

    public TelemetryData TelemetryData { get; } = telemetryData;
}
