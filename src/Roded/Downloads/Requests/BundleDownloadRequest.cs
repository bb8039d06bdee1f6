using Engine.Assets;

namespace Roded.Downloads.Requests;

/// <summary>A bundle that is made for this system.</summary>
[AssetRequest(".bundle")]
public sealed class BundleDownloadRequest(string relativePath) : AssetDownloadRequest<Bundle>(AssetLocator.GetBundlePath(relativePath))
{
    protected override Bundle Read(string file) => new AssetBundleInfo(file).IsValid ? Bundle.Open(file) : null;
}
