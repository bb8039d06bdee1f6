using System;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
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
        var (tallest, widest) = (_screenSizeTallest.X / _screenSizeTallest.Y, _screenSizeWidest.X / _screenSizeWidest.Y);
        (min, max) = (MathF.Min(tallest, widest), MathF.Max(tallest, widest));
    }
}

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
            _orthographicSize = _aspectLimits.FixedCameraWidth / _aspectRatio * 0.5f;
        }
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
