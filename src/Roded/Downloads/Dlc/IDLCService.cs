using System;
using System.Collections.Generic;

namespace Roded.Downloads.Dlc;

/// <summary>How a pack of content comes onto the device.</summary>
public enum PackDeliveryMode
{
    InstallTime = 0,
    FastFollow = 1,
    OnDemand = 2,

    /// <summary>It is part of the game.</summary>
    Required = 3,

    /// <summary>It is fetched from our servers.</summary>
    RodedDownload = 4,
}

/// <summary>Brings packs of content onto the device, and keeps them as this build wants them.</summary>
public interface IDLCService
{
    DLCConfiguration Configuration { get; }

    /// <summary>What this build wants.</summary>
    DLCManifest GeneratedDLCManifest { get; }

    /// <summary>What has been fetched.</summary>
    LocalDLCManifest LocalDLCManifest { get; }

    /// <summary>What the game brings itself.</summary>
    RequiredDLCManifest RequiredDLCManifest { get; }

    /// <summary>Says whether packs that have changed are fetched again by themselves.</summary>
    event Func<bool> UpdateContentOnInitialization;

    /// <summary>Brings several packs onto the device. What is there already is told at once.</summary>
    /// <param name="downloadFailed">Told the name of the pack.</param>
    IDownloadPackRequest DownloadPackAsync(
        string[] packNames, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups);

    IDownloadPackRequest DownloadPackSync(
        string[] packNames, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups);

    IDownloadPackRequest DownloadPackAsync(
        string packName, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups);

    IDownloadPackRequest DownloadPackSync(
        string packName, Action<IDownloadPackRequest> downloadSucceeded, Action<string, RequestError> downloadFailed,
        Action<IDownloadPackRequest> downloadUpdated, bool downloadIfMissing, bool displayErrorPopups);

    void CancelDownload(string packName);

    /// <summary>Nobody needs it any more; what was fetched stays.</summary>
    void ReleasePack(string packName);

    void DeletePack(string packName);

    string[] GetAllPackNames();

    /// <summary>In bytes; 0 for a pack that nobody knows.</summary>
    ulong GetPackSize(string packName);

    PackDeliveryMode GetDeliveryMode(string packName);

    bool IsRodedDownloadPackDownloaded(string packName);

    /// <summary>A whole version of it is open, be it an older one.</summary>
    bool IsPackPlayable(string packName);

    /// <summary>Somebody has asked for it, and it is being fetched.</summary>
    bool IsPackOnItsWay(string packName);

    /// <summary>What is to be fetched for a pack, by the names of its contents.</summary>
    Dictionary<string, DLCManifestContentData> GetOutOfDateOrMissingContent(string packName);

    /// <summary>What is here in an older version, by pack and content.</summary>
    Dictionary<string, Dictionary<string, DLCManifestContentData>> GetOutOfDateContent();

    /// <summary>Null when there are none.</summary>
    DLCSettings GetSettings();
}
