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
}
