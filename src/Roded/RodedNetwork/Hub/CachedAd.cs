using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.RodedNetwork.Creatives;
using Roded.Videos.Assets;

namespace Roded.RodedNetwork.Hub;

/// <summary>One popup that is ready to be shown, or on its way there.</summary>
public sealed class CachedAd
{
    /// <summary>Null until it has come; so with the picture.</summary>
    public sVideo Video { get; set; }

    public sImage Image { get; set; }

    public AdConfig.AdEntry AdEntry { get; set; } = AdConfig.AdEntry.Empty;

    /// <summary>The game that it is about; null when the catalogue doesn't know it.</summary>
    public AppMetadata App { get; set; }

    /// <summary>The icon that was touched last.</summary>
    public UIIcon.IconMetadata TappedIcon { get; set; }

    public RodedNetworkHubCampaignConfiguration.LocationEntry CurrentServingRequest { get; set; }

    public int NbDownloadTapped { get; set; }

    public RodedNetworkHubLayoutConfiguration.Layout Layout { get; set; }

    /// <summary>The place without the mark for buttons.</summary>
    public string Place => AdEntry.Location.Replace(RodedNetworkHubAdService.HubButton, "", StringComparison.Ordinal);

    public void Clear()
    {
        if (Alive(Image?.Texture))
        {
            Life.Destroy(Image.Texture);
        }
        Image = null;
        Video = null;
    }

    /// <param name="Path">The film's address.</param>
    public sealed record sVideo(string Path, VideoResource VideoResource);

    /// <param name="Path">The picture's path on this device.</param>
    public sealed record sImage(string Path, Texture Texture);
}
