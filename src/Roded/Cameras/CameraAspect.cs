/*
 * Holds authored limits and fitting options for the camera's aspect as a data asset; Get turns the
 * two screen sizes into a lowest and a highest ratio.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Cameras;

public enum CameraDimension
{
    Width = 0,
    Height = 1,
}

/// <summary>Between which shapes of screen the picture fills it all.</summary>
public sealed class CameraAspect : DataAsset
{
    public const string Path = "Prefabs/Cameras/CameraAspect";

    [Authored]
    private bool _changeOrthographicSize = true;

    [Authored]
    private Vector2 _screenSizeTallest = Vector2.One;

    [Authored]
    private Vector2 _screenSizeWidest = Vector2.One;

    [Authored]
    private CameraDimension _fitTo = CameraDimension.Width;

    [Authored]
    private float _fixedCameraWidth = 768;

    public CameraDimension FitTo => _fitTo;

    public float FixedCameraWidth => _fixedCameraWidth;

    public bool ChangeOrthographicSize => _changeOrthographicSize;

    public void Get(out float min, out float max)
    {
        // Ratios are width over height: 768 by 1024 gives 0.75, and 1024 by 768 about 1.33.
        // Sorting them lets the two sizes be authored in either order.
        var (tallest, widest) = (_screenSizeTallest.X / _screenSizeTallest.Y, _screenSizeWidest.X / _screenSizeWidest.Y);
        (min, max) = (MathF.Min(tallest, widest), MathF.Max(tallest, widest));
    }
}
