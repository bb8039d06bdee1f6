using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>A wide picture of a game with its icon on it; all of it leads there.</summary>
public sealed class UIBanner : SceneComponent
{
    [NotAuthored]
    public Action<UIIcon.IconMetadata> ButtonTapped;

    [Authored, Needed]
    private ZUIButton m_Button;

    [Authored, Needed]
    private ZUIImage m_IconImage;

    [Authored, Needed]
    private ZUIImage m_BannerImage;

    [Authored]
    private TappableHubAsset m_AssetType = TappableHubAsset.Ban;

    private UIIcon.IconMetadata m_IconMetadata;

    /// <param name="banner">Stays the caller's, as the icon does.</param>
    public void SetupBanner(Texture icon, Texture banner, string storeKey, string bannerName, string assetName)
    {
        m_IconMetadata = new UIIcon.IconMetadata("", "", storeKey, bannerName, assetName, icon);
        m_IconImage.SetTexture(icon);
        m_BannerImage.SetTexture(banner);
    }

    protected override void OnEnabled() => m_Button.Released += OnIconClicked;

    protected override void OnDisabled() => IfAlive(m_Button)?.Released -= OnIconClicked;

    private void OnIconClicked(IZUIButton button)
    {
        if (m_IconMetadata is not null)
        {
            m_IconMetadata.TellTapped(m_AssetType);
            ButtonTapped?.Invoke(m_IconMetadata);
        }
    }
}
