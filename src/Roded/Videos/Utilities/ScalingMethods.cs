/*
 * Turns a scaling mode into a function that takes the film's size and the size of its place and
 * gives the size to draw. GetMethod hands out the function itself, so a caller can choose once by
 * mode and call it for each new pair of sizes. Two of the functions return one of their arguments,
 * and the others leave the sum to Fit of the same mode.
 */
using Engine.Films;
using Engine.Numbers;

namespace Roded.Videos.Utilities;

/// <summary>How large a film becomes in a place of another shape.</summary>
public static class ScalingMethods
{
    public delegate Vector2 ScalingMethod(Vector2 sourceSize, Vector2 targetSize);

    /// <summary>Null for a mode that there isn't.</summary>
    public static ScalingMethod GetMethod(VideoAspectRatio mode) => mode switch
    {
        VideoAspectRatio.NoScaling => NoScaling,
        VideoAspectRatio.FitVertically => FitVertically,
        VideoAspectRatio.FitHorizontally => FitHorizontally,
        VideoAspectRatio.FitInside => FitInside,
        VideoAspectRatio.FitOutside => FitOutside,
        VideoAspectRatio.Stretch => Stretch,
        _ => null,
    };

    /// <summary>
    /// The place plays no part, so the film may stick out of it or leave it partly empty.
    /// </summary>
    public static Vector2 NoScaling(Vector2 sourceSize, Vector2 targetSize) => sourceSize;

    public static Vector2 FitVertically(Vector2 sourceSize, Vector2 targetSize) => VideoAspectRatio.FitVertically.Fit(sourceSize, targetSize);

    public static Vector2 FitHorizontally(Vector2 sourceSize, Vector2 targetSize) => VideoAspectRatio.FitHorizontally.Fit(sourceSize, targetSize);

    public static Vector2 FitInside(Vector2 sourceSize, Vector2 targetSize) => VideoAspectRatio.FitInside.Fit(sourceSize, targetSize);

    public static Vector2 FitOutside(Vector2 sourceSize, Vector2 targetSize) => VideoAspectRatio.FitOutside.Fit(sourceSize, targetSize);

    /// <summary>
    /// The film's shape is lost: 1920 by 1080 in a place of 1000 by 1000 becomes 1000 by 1000.
    /// </summary>
    public static Vector2 Stretch(Vector2 sourceSize, Vector2 targetSize) => targetSize;

    /// <summary>0 for what has no size.</summary>
    public static float GetAspectRatio(Vector2 size) => size.X == 0 || size.Y == 0 ? 0 : size.X / size.Y;
}
