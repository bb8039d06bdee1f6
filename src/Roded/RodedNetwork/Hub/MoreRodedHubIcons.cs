/*
 * Lays out a grid with an icon for each game of the campaign whose picture is at hand. CachedAd
 * reports success at once, since nothing is downloaded here. CreateLayout later takes the textures
 * from the media provider and hands touches to OnButtonClicked.
 */
using System.Linq;
using Engine.Objects;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Extensions;
using Roded.RodedNetwork.Telemetry;

namespace Roded.RodedNetwork.Hub;

/// <summary>All games of a campaign, each with its icon. They were fetched when the campaign was known.</summary>
public sealed class MoreRodedHubIcons : MoreRodedView
{
    [Authored, Needed]
    private UIIcon m_Template;

    [Authored, Needed]
    private Transform m_IconsContainer;

    public override void CachedAd(CachedAd ad)
    {
        base.CachedAd(ad);
        CacheSuccess();
    }

    public override void CreateLayout()
    {
        var position = 0;
        foreach (var app in CachedAdvertisement.CurrentServingRequest.Apps.Select(RodedNetworkCreativesConfiguration.GetAppMetadata).Where(static app => app is not null))
        {
            // A missing icon still has its number.
            position++;
            var name = app.SetWeightSelectedURI(app.IconURIInfo);
            // Games that the catalogue doesn't know were dropped before counting, but one without
            // a texture is counted: of three known games with the second missing, the icons carry
            // 1 and 3.
            if (RodedNetworkHubAdService.Media?.GetTextureForRemoteUri(name.BuildAssetUri()) is not { } texture)
            {
                continue;
            }
            var icon = Instantiate(m_Template, m_IconsContainer);
            icon.ButtonTapped = OnButtonClicked;
            icon.SetupIcon(texture, app.StoreKey, app.AppNameLine1, app.AppNameLine2, app.Name, name, position);
            UserActivity.CreativesDisplayed(app.Name, name, clear: false);
        }
    }
}
