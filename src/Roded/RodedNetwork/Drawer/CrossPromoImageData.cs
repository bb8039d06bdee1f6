using Engine.Drawing;

namespace Roded.RodedNetwork.Drawer;

public enum eDownloadResult
{
    NONE = 0,
    SUCCESS = 1,
    ERROR = 2,
}

/// <summary>What became of one picture for the drawer, for whoever fetches pictures without the media cache. The drawer itself asks that.</summary>
public sealed class CrossPromoImageData(eDownloadResult result, string url, string filename)
{
    /// <summary>Without size until it has come.</summary>
    public Texture Image { get; set; } = new(0, 0);

    public eDownloadResult Result { get; set; } = result;

    public string Url { get; set; } = url;

    public string Filename { get; set; } = filename;

    public bool IsDownloading { get; set; }
}
