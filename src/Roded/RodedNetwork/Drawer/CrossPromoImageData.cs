using Engine.Drawing;

namespace Roded.RodedNetwork.Drawer;

public enum eDownloadResult
{
    NONE = 0,
    SUCCESS = 1,
    ERROR = 2,
}

/// <summary>The result of downloading a picture without the media cache. The drawer itself uses the cache.</summary>
public sealed class CrossPromoImageData(eDownloadResult result, string url, string filename)
{
    /// <summary>Has no size before it has come.</summary>
    public Texture Image { get; set; } = new(0, 0);

    public eDownloadResult Result { get; set; } = result;

    public string Url { get; set; } = url;

    public string Filename { get; set; } = filename;

    public bool IsDownloading { get; set; }
}
