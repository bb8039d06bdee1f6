using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.AgeGates.Telemetry;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Telemetry;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>A game's icon with its name. Where it leads nowhere, a touch does nothing.</summary>
public sealed class UIIcon : SceneComponent
{
    [NotAuthored]
    public Action<IconMetadata> ButtonTapped;

    [Authored, Needed]
    private ZUIImage m_IconImage;

    /// <summary>Null for one that only shows.</summary>
    [Authored]
    private ZUIButton m_Button;

    [Authored]
    private TappableHubAsset m_AssetType = TappableHubAsset.Ico;

    /// <summary>Its name stands in two lines, and not in one.</summary>
    [Authored]
    private bool SplitTitle;

    [Authored]
    private ZUIText m_AppNameLine1;

    [Authored]
    private ZUIText m_AppNameLine2;

    [Authored]
    private ZUIText m_SingleLineAppName;

    private IconMetadata m_IconMetadata;

    public IconMetadata Metadata => m_IconMetadata;

    public void SetupIcon(Texture texture, string storeKey, string appNameLine1, string appNameLine2, string appName, string assetName, int position)
    {
        m_IconMetadata = new IconMetadata(appNameLine1, appNameLine2, storeKey, appName, assetName, texture, position);
        // What is missing is a picture without size.
        m_IconImage.SceneObject.SetActive(Alive(texture) && texture.Width > 0);
        m_IconImage.SetTexture(texture);
        if (SplitTitle)
        {
            m_AppNameLine1.Text = appNameLine1;
            m_AppNameLine2.Text = appNameLine2;
        }
        else
        {
            m_SingleLineAppName.Text = $"{appNameLine1} {appNameLine2}".Trim();
        }
    }

    protected override void OnEnabled() => IfAlive(m_Button)?.Released += OnIconClicked;

    protected override void OnDisabled() => IfAlive(m_Button)?.Released -= OnIconClicked;

    // The texture is its own.
    protected override void OnDestroyed()
    {
        if (Alive(Metadata?.IconTexture))
        {
            Destroy(Metadata.IconTexture);
        }
    }

    private void OnIconClicked(IZUIButton button)
    {
        if (Metadata is null || (string.IsNullOrEmpty(Metadata.StoreKey) && string.IsNullOrEmpty(RodedNetworkCreativesConfiguration.GetAppMetadata(Metadata.AppAcronym)?.Url)))
        {
            return;
        }
        UserActivity.AddToHubTelemery(UserActivity.StoreActionType, m_AssetType.ToString());
        UserActivity.CreativesTapped(Metadata.AppAcronym, Metadata.AppAssetName);
        UserActivity.AddToHubTelemery(UserActivity.AppName, Metadata.AppAcronym);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, Metadata.AppAssetName);
        ButtonTapped?.Invoke(Metadata);
    }

    /// <param name="AppAcronym">Its code.</param>
    /// <param name="AppPosition">From 1.</param>
    public sealed record IconMetadata(string AppNameLine1, string AppNameLine2, string StoreKey, string AppAcronym, string AppAssetName, Texture IconTexture, int AppPosition = 1);
}
