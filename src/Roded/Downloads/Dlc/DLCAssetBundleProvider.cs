/*
 * Maps a requested asset to the pack whose bundles list it and, if that pack is to be downloaded
 * and isn't open yet, has DLCService fetch it.
 */
using System;
using System.Linq;
using Engine.Assets;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>Delays the loading of an asset until its pack has been downloaded.</summary>
internal sealed class DLCAssetBundleProvider(DLCService service) : IContentBringer
{
    public bool TryBring(string key, Action<float> progressed, Action<string> ended)
    {
        // A key b/c fits the path a/b/c but not a/xb/c. FindPack returns only configured packs, so
        // GetDeliveryMode doesn't throw here.
        if (FindPack(key) is not { } pack || service.IsPackPlayable(pack) || service.GetDeliveryMode(pack) != PackDeliveryMode.RodedDownload)
        {
            return false;
        }
        // Without settings the comparison is false, and the download goes ahead.
        if (IfAlive(service.GetSettings())?.AutomaticDownloadsEnabled == false)
        {
            Devorni.LogWarning(nameof(DLCAssetBundleProvider), "Trying to download a DLC asset with Automatic Downloads disabled. " + key);
            return false;
        }
        // A null passed to ended means success; otherwise it gets the error texts.
        service.DownloadPackAsync(pack, _ => ended(null), (_, error) => ended(string.Join(' ', error.Messages)), request => progressed(request.DownloadProgress), downloadIfMissing: true, displayErrorPopups: true);
        return true;
    }

    // Finds the pack by the asset's path, or by its name alone.
    private string FindPack(string key)
        => service.GeneratedDLCManifest.Data?.DLCPacks.FirstOrDefault(pack => service.GetAllPackNames().Contains(pack.Key)
            && pack.Value.Values.SelectMany(static content => content.Bundles).SelectMany(static bundle => bundle.Holds ?? [])
                .Any(path => path == key || (path.EndsWith(key, StringComparison.Ordinal) && path[^(key.Length + 1)] == '/'))).Key;
}
