using System;
using System.Collections.Generic;

namespace ZARQ.Store;

/// <summary>How a pack of content comes onto the device.</summary>
public enum PackDeliveryMode
{
    InstallTime = 0,
    FastFollow = 1,
    OnDemand = 2,
    Required = 3,
    RodedDownload = 4,
}

/// <summary>Loads packs of content onto the device.</summary>
public interface IDLCService
{
    PackDeliveryMode GetDeliveryMode(string packName);

    bool IsRodedDownloadPackDownloaded(string packName);

    /// <summary>Brings several packs onto the device. What is there already is told at once.</summary>
    /// <param name="downloadFailed">Told the name of the pack.</param>
    IDownloadPackRequest DownloadPackAsync(
        string[] packNames, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups);
}

/// <summary>One download of packs.</summary>
public interface IDownloadPackRequest : IDisposable
{
    /// <summary>0 to 1.</summary>
    float DownloadProgress { get; }
}

/// <summary>Why a download has failed.</summary>
public sealed class RequestError(params string[] messages)
{
    public IReadOnlyList<string> Messages { get; } = messages;
}
