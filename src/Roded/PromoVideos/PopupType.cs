namespace Roded.PromoVideos;

public enum PopupType
{
    /// <summary>What the game is about.</summary>
    Welcome = 0,

    /// <summary>What has come since.</summary>
    WhatsNew = 1,
}
