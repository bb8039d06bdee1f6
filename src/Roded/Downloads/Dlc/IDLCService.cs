using System;
using System.Collections.Generic;

namespace Roded.Downloads.Dlc;

/// <summary>How a pack of content comes onto the device.</summary>
public enum PackDeliveryMode
{
    InstallTime = 0,
    FastFollow = 1,
    OnDemand = 2,

    /// <summary>The pack is part of the game.</summary>
    Required = 3,

    /// <summary>The pack is downloaded from our servers.</summary>
    RodedDownload = 4,
}

/// <summary>Brings packs of content onto the device, and keeps them as this build wants them.</summary>
public interface IDLCService
{
    DLCConfiguration Configuration { get; }

    /// <summary>The packs for this build.</summary>
    DLCManifest GeneratedDLCManifest { get; }

    /// <summary>The downloaded packs.</summary>
    LocalDLCManifest LocalDLCManifest { get; }

    /// <summary>The packs that came with the game.</summary>
    RequiredDLCManifest RequiredDLCManifest { get; }

    /// <summary>Says whether packs that have changed are fetched again by themselves.</summary>
    event Func<bool> UpdateContentOnInitialization;

    /// <summary>Downloads several packs. Those that are there already are reported at once.</summary>
    /// <param name="downloadFailed">Is told the name of the pack.</param>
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

    /// <summary>Says that the pack isn't used any more. It isn't deleted.</summary>
    void ReleasePack(string packName);

    void DeletePack(string packName);

    string[] GetAllPackNames();

    /// <summary>In bytes; 0 for an unknown pack.</summary>
    ulong GetPackSize(string packName);

    PackDeliveryMode GetDeliveryMode(string packName);

    bool IsRodedDownloadPackDownloaded(string packName);

    /// <summary>A whole version of it is open, be it an older one.</summary>
    bool IsPackPlayable(string packName);

    /// <summary>Whether the pack is being downloaded.</summary>
    bool IsPackOnItsWay(string packName);

    /// <summary>The contents of a pack that must be downloaded, by their names.</summary>
    Dictionary<string, DLCManifestContentData> GetOutOfDateOrMissingContent(string packName);

    /// <summary>The contents that are here in an older version, by pack and content.</summary>
    Dictionary<string, Dictionary<string, DLCManifestContentData>> GetOutOfDateContent();

    /// <summary>Null when there are none.</summary>
    DLCSettings GetSettings();
}
