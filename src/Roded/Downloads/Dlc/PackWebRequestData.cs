using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Networking;

namespace Roded.Downloads.Dlc;

/// <summary>A pack that is being fetched: what runs, what waits, and how far all of it is.</summary>
public sealed class PackWebRequestData(string packName, ulong totalPackBytes, TelemetryData telemetryData)
{
    public string PackName { get; } = packName;

    public List<ContentWebRequestData> ActiveRequests { get; } = [];

    public Queue<ContentWebRequestData> QueuedRequests { get; } = new();

    public ulong CompletedDownloadBytes { get; set; }

    public ulong TotalPackBytes { get; } = totalPackBytes;

    public TelemetryData TelemetryData { get; } = telemetryData;

    /// <summary>Of the last bundle that failed.</summary>
    internal (RequestErrorType Type, int Code, string Message) Error { get; set; }

    /// <summary>Told 0 to 1.</summary>
    internal Action<float> Updated { get; init; }

    /// <summary>Told once, when every bundle has ended.</summary>
    internal Action<RequestErrorType, int, string> Ended { get; init; }

    /// <summary>0 to 1.</summary>
    public float GetDownloadProgress()
        => TotalPackBytes == 0 ? 0 : MathF.Min((CompletedDownloadBytes + (ulong)ActiveRequests.Sum(static request => (long)request.DownloadedBytes)) / (float)TotalPackBytes, 1);
}

/// <summary>One bundle of it.</summary>
public sealed class ContentWebRequestData(DLCManifestFileData file, TransferOrder order, TelemetryData telemetryData)
{
    public DLCManifestFileData File { get; } = file;

    public TransferOrder Order { get; } = order;

    /// <summary>Null while it waits.</summary>
    public Transfer WebRequest { get; set; }

    public ulong DownloadedBytes { get; set; }

    public TelemetryData TelemetryData { get; } = telemetryData;
}
