using Engine.Numbers;

namespace Engine.Films;

/// <summary>How a film fits into a place of another shape. The numbers stand in content.</summary>
public enum VideoAspectRatio
{
    NoScaling = 0,
    FitVertically = 1,
    FitHorizontally = 2,

    /// <summary>The whole film is visible, with free borders if needed.</summary>
    FitInside = 3,

    /// <summary>The film covers the whole area, and is cut off if needed.</summary>
    FitOutside = 4,
    Stretch = 5,
}

public static class VideoAspectRatioExtensions
{
    /// <summary>How large a film is shown in a place.</summary>
    public static Vector2 Fit(this VideoAspectRatio mode, Vector2 film, Vector2 place)
    {
        var isWider = film.X * place.Y > place.X * film.Y;
        return mode switch
        {
            VideoAspectRatio.FitHorizontally => film * (place.X / film.X),
            VideoAspectRatio.FitVertically => film * (place.Y / film.Y),
            VideoAspectRatio.FitInside => film * (isWider ? place.X / film.X : place.Y / film.Y),
            VideoAspectRatio.FitOutside => film * (isWider ? place.Y / film.Y : place.X / film.X),
            VideoAspectRatio.Stretch => place,
            _ => film,
        };
    }
}
