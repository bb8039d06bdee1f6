using System.Linq;
using Roded.Services;

namespace Roded.Downloads.Dlc;

/// <summary>Downloads packs from our servers; all others came with the game.</summary>
public abstract class StoreDownloadRequest(string packName) : DownloadPackRequest(packName)
{
    protected override void Begin()
    {
        if (IsRodedDownloadPackDeliveryMode)
        {
            StartRodedDownload();
            return;
        }
        RequestUpdated(1);
        RequestSucceeded([.. CoreServices.Get<IDLCService>().Configuration.GetPackContents(PackName).Select(static content => new PackPathData(content))]);
    }
}
