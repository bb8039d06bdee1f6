/*
 * Turns the window's ratio and the loaded limits into a viewport and, for some screens, an
 * orthographic size. CalculateAspect must run first, and again when the window changes, because
 * ApplyAspect only copies the kept results to a camera.
 */
using System;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Cameras;

/// <summary>Fits cameras to the screen, with bars beside or above the picture where it is too wide or too tall.</summary>
public sealed class CameraSizeCalculator
{
    private CameraAspect _aspectLimits;
    private float? _orthographicSize;
    private float _aspectRatio;
    private Rect _viewPort = new(0, 0, 1, 1);

    public void CalculateAspect()
    {
        if (!Alive(_aspectLimits))
        {
            _aspectLimits = Resources.Load<CameraAspect>(CameraAspect.Path);
        }
        _orthographicSize = null;
        if (!Alive(_aspectLimits))
        {
            return;
        }
        _aspectLimits.Get(out var lowest, out var highest);
        var screen = (float)Window.Width / Window.Height;
        _aspectRatio = Math.Clamp(screen, lowest, highest);
        var isWidthRule = _aspectLimits.FitTo == CameraDimension.Width ? screen <= highest : screen < lowest;
        if (isWidthRule && _aspectLimits.ChangeOrthographicSize)
        {
            // Half the height that shows the fixed width: a width of 16 at a ratio of 1.6 gives 10
            // * 0.5 = 5.
            _orthographicSize = _aspectLimits.FixedCameraWidth / _aspectRatio * 0.5f;
        }
        // A screen of 2.0 limited to 1.6 gives width 0.8 and height 1, centred with 0.1 left free
        // at each side.
        var width = MathF.Min(1, _aspectRatio / screen);
        var height = MathF.Min(1, screen / _aspectRatio);
        _viewPort = new Rect((1 - width) * 0.5f, (1 - height) * 0.5f, width, height);
    }

    public void ApplyAspect(Camera camera)
    {
        if (!Alive(_aspectLimits) || !Alive(camera))
        {
            return;
        }
        if (_orthographicSize is { } size)
        {
            camera.OrthographicSize = size;
        }
        camera.Viewport = _viewPort;
    }
}
