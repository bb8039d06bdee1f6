/*
 * Fills the popup for one game with a still picture. The base class downloads the file and calls
 * TakeCreative, which puts the texture into the CachedAd. ShowCreative reads it from there, so it
 * needs a successful TakeCreative first.
 */
using Engine.Objects;
using Roded.RodedNetwork.Creatives;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>One game with a picture.</summary>
public class MoreRodedImagePopupView : MoreRodedPopupView
{
    [Authored, Needed]
    private ZUIImage m_StaticImage;

    /// <summary>Shows the picture instead, with the icon on it.</summary>
    [Authored]
    private UIBanner m_Banner;

    protected override TappableHubAsset AssetType => TappableHubAsset.Img;

    protected override ConfigURIs Creatives => App?.ImageURIInfo;

    protected override bool TakeCreative(string address, string path)
    {
        var texture = RodedNetworkHubAdService.Media.LoadTexture(path);
        // Stored before the width is checked, so that CachedAd.Clear can destroy the texture even
        // when it is refused.
        CachedAdvertisement.Image = new CachedAd.sImage(path, texture);
        return texture.Width > 0;
    }

    protected override void ShowCreative()
    {
        var picture = CachedAdvertisement.Image.Texture;
        m_StaticImage.SetTexture(picture);
        if (Alive(m_Banner))
        {
            m_Banner.ButtonTapped = OnButtonClicked;
            m_Banner.SetupBanner(Icon.IconTexture, picture, App.StoreKey, App.Name, App.ImageURI);
        }
    }
}
