using System;
using System.Linq;
using Engine.Assets;
using Roded.Downloads.Dlc;
using Roded.Services;

namespace Roded.Downloads.Requests;

/// <summary>
/// Downloads a bundle for this system. As its content decides what the game does, it is opened only if the signed list of packs has it.
/// </summary>
[AssetRequest(".bundle")]
public sealed class BundleDownloadRequest(string relativePath) : AssetDownloadRequest<Bundle>(AssetLocator.GetBundlePath(relativePath))
{
    /// <summary>Null for one that is not ours, or not whole.</summary>
    public override Bundle GetRequestContents()
    {
        var file = IsComplete ? Files.GetLocalPath(RelativePath) : throw new InvalidOperationException("The request has not finished downloading; cannot get a bundle from " + RelativePath);
        return new AssetBundleInfo(file).IsValid && IsSigned(CryptographyHelper.Sha256(file)) ? Bundle.Open(file) : null;
    }

    public override AssetDownloadRequest Clone(string relativePath) => new BundleDownloadRequest(relativePath);

    private static bool IsSigned(string hash)
        => CoreServices.Get<IDLCService>()?.GeneratedDLCManifest.Data?.DLCPacks.Values.SelectMany(static contents => contents.Values).SelectMany(static content => content.Bundles)
            .Any(bundle => DLCManifest.AreHashesEqual(bundle.Sha256, hash)) == true;
}
