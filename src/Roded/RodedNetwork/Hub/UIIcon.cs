using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.AgeGates.Telemetry;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Telemetry;
using Roded.UI;

namespace Roded.RodedNetwork.Hub;

/// <summary>A game's icon with its name. Where it leads nowhere, a touch does nothing.</summary>
public class UIIcon : SceneComponent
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

    public IconMetadata Metadata { get => m_IconMetadata; protected set => m_IconMetadata = value; }

    protected ZUIImage IconImage => m_IconImage;

    public virtual void SetupIcon(Texture texture, string storeKey, string appNameLine1, string appNameLine2, string appName, string assetName, int position)
    {
        Metadata = new IconMetadata(appNameLine1, appNameLine2, storeKey, appName, assetName, texture, position);
        // A missing picture is one without size.
        m_IconImage.SceneObject.SetActive(Alive(texture) && texture.Width > 0);
        SetupIcon();
    }

    /// <summary>Shows the picture and the names of its game.</summary>
    public virtual void SetupIcon()
    {
        m_IconImage.SetTexture(Metadata.IconTexture);
        if (SplitTitle)
        {
            m_AppNameLine1.Text = Metadata.AppNameLine1;
            m_AppNameLine2.Text = Metadata.AppNameLine2;
        }
        else
        {
            m_SingleLineAppName.Text = $"{Metadata.AppNameLine1} {Metadata.AppNameLine2}".Trim();
        }
    }

    /// <summary>Hides the picture with its frame.</summary>
    public void DisableUI() => m_IconImage.Transform.Parent.SceneObject.SetActive(false);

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
        Metadata.TellTapped(m_AssetType);
        ButtonTapped?.Invoke(Metadata);
    }

    /// <param name="AppAcronym">The game's code.</param>
    /// <param name="AppPosition">Its place in the list, from 1.</param>
    public sealed record IconMetadata(string AppNameLine1, string AppNameLine2, string StoreKey, string AppAcronym, string AppAssetName, Texture IconTexture, int AppPosition = 1)
    {
        /// <summary>Reports a touch.</summary>
        internal void TellTapped(TappableHubAsset kind)
        {
            UserActivity.AddToHubTelemery(UserActivity.StoreActionType, kind.ToString());
            UserActivity.CreativesTapped(AppAcronym, AppAssetName);
            UserActivity.AddToHubTelemery(UserActivity.AppName, AppAcronym);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, AppAssetName);
        }
    }
}
