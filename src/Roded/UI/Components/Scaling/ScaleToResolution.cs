/*
 * Enlarges an object by the ratio between the screen's proportions and those it was made for, and
 * shifts it according to its anchor. OnCreated stores the authored scale and position, then calls
 * Apply with the display's content area, or with the window's size if there is no display. Later
 * changes of the aspect ratio run Apply again, starting from the stored values.
 */
using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace Roded.UI.Components.Scaling;

public enum ScaleToResolutionAnchor
{
    None = 0,
    Left = 1,
    Right = 2,
    Bottom = 3,
    Top = 4,
}

public enum ScaleToResolutionType
{
    All = 0,
    WidthOnly = 1,
    HeightOnly = 2,
}

/// <summary>Makes an object larger on screens of another shape than its own, so that it still covers them, and can keep it at an edge.</summary>
public sealed class ScaleToResolution : SceneComponent
{
    [Authored]
    private Vector2 _defaultSize = new(1024, 768);

    [Authored]
    private ScaleToResolutionAnchor _anchor;

    [Authored]
    private ScaleToResolutionType _scaleType;

    /// <summary>The interface's unless another is named.</summary>
    [Authored]
    private Camera _cameraToUse;

    private float _scaleRatio = 1;
    private Vector3 _initialScale;
    private Vector3 _initialPosition;
    private IDisplay _display;

    /// <summary>
    /// The authored values have to be stored before the first Apply, which overwrites both on the
    /// transform.
    /// </summary>
    protected override void OnCreated()
    {
        (_initialScale, _initialPosition) = (Transform.LocalScale, Transform.LocalPosition);
        if (CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.GetDevice<IDisplay>() is { } display)
        {
            _display = display;
            _display.AspectRatioChanged += OnAspectRatioChanged;
            OnAspectRatioChanged(_display);
        }
        else
        {
            Apply(Window.Width, Window.Height);
        }
    }

    protected override void OnDestroyed()
    {
        if (_display is not null)
        {
            _display.AspectRatioChanged -= OnAspectRatioChanged;
        }
    }

    private void OnAspectRatioChanged(IDisplay display) => Apply(display.ContentArea.Width, display.ContentArea.Height);

    private void Apply(float width, float height)
    {
        // Both sides must be above zero, as they are divisors. For 1024 by 768 shown on 1920 by
        // 1080, a is 0.711 and b is 0.533, so the ratio is 1.333. It is 1 for the same shape at
        // another size, and above 1 for wider and narrower screens alike.
        float a = _defaultSize.Y / height, b = _defaultSize.X / width;
        _scaleRatio = MathF.Max(a, b) / MathF.Min(a, b);
        _cameraToUse = IfAlive(_cameraToUse) ?? CameraManager.Instance?.GUICamera;
        // With an orthographic size of 384 and a ratio of 1.333 this is 128, just what an object
        // reaching 384 from its middle grows on each side, so its anchored edge stays in place.
        var offset = (Alive(_cameraToUse) && _cameraToUse.IsOrthographic ? _cameraToUse.OrthographicSize : 1) * (_scaleRatio - 1);
        // From where it was placed, or it would wander off with every change.
        Transform.LocalPosition = _initialPosition + _anchor switch
        {
            ScaleToResolutionAnchor.Left => Vector3.Right * offset,
            ScaleToResolutionAnchor.Right => Vector3.Left * offset,
            ScaleToResolutionAnchor.Bottom => Vector3.Up * offset,
            ScaleToResolutionAnchor.Top => Vector3.Down * offset,
            _ => Vector3.Zero,
        };
        Transform.LocalScale = _scaleType switch
        {
            ScaleToResolutionType.All => new Vector3(_initialScale.X * _scaleRatio, _initialScale.Y * _scaleRatio, _initialScale.Z),
            ScaleToResolutionType.WidthOnly => _initialScale with { X = _initialScale.X * _scaleRatio },
            ScaleToResolutionType.HeightOnly => _initialScale with { Y = _initialScale.Y * _scaleRatio },
            _ => Transform.LocalScale,
        };
    }
}
