using Engine.Drawing;
using Engine.Objects;
using Roded.RodedNetwork.Creatives;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a picture.</summary>
public sealed class MoreRodedImagePopupView : MoreRodedPopupView
{
    [Authored, Needed]
    private ZUIImage m_StaticImage;

    protected override TappableHubAsset AssetType => TappableHubAsset.Img;

    protected override ConfigURIs Creatives => App?.ImageURIInfo;

    protected override bool TakeCreative(string address, string path)
    {
        var texture = RodedNetworkHubAdService.Media.LoadTexture(path);
        CachedAdvertisement.Image = new CachedAd.sImage(path, texture);
        return texture.Width > 0;
    }

    protected override void ShowCreative() => m_StaticImage.SetTexture(CachedAdvertisement.Image.Texture);
}
