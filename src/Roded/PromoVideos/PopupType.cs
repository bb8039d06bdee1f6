namespace Roded.PromoVideos;

public enum PopupType
{
    /// <summary>A film that introduces the game.</summary>
    Welcome = 0,

    /// <summary>A film about what is new.</summary>
    WhatsNew = 1,
}
