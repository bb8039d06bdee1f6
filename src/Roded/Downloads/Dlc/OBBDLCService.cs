namespace Roded.Downloads.Dlc;

/// <summary>Packs for a game that comes in one piece.</summary>
public sealed class OBBDLCService : DLCService
{
    protected override IDownloadPackRequest CreateDownloadRequest(string packName) => new OBBDownloadRequest(packName);
}

public sealed class OBBDownloadRequest(string packName) : StoreDownloadRequest(packName);
