namespace Roded.Downloads.Dlc;

/// <summary>Packs for the game as Amazon's store has it.</summary>
public sealed class AmazonDLCService : DLCService
{
    protected override IDownloadPackRequest CreateDownloadRequest(string packName) => new AmazonDownloadRequest(packName);
}

public sealed class AmazonDownloadRequest(string packName) : StoreDownloadRequest(packName);
