/*
 * Switches the transform between its starting scale and a multiplied one, by comparing the shape
 * of the display with the authored orientation. With a display device, OnCreated subscribes to its
 * ratio changes and OnDestroyed unsubscribes; without one, the window is compared just once, at
 * creation.
 */
using System;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace Roded.UI.Utilities;

/// <summary>Another size while the screen is upright, or while it lies.</summary>
public sealed class OrientationSpecificScaler : SceneComponent
{
    [Authored]
    private Orientation _orientation;

    [Authored]
    private Vector3 _scale = Vector3.One;

    private Vector3 _initialScale;
    private Vector3 _scaledScale;
    private IDisplay _display;

    public enum Orientation
    {
        Landscape = 0,
        Portrait = 1,
    }

    protected override void OnCreated()
    {
        _initialScale = Transform.LocalScale;
        // Both scales are fixed here, so repeated turns don't multiply the scale again.
        _scaledScale = Vector3.Scale(_initialScale, _scale);
        _display = CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>();
        if (_display is not null)
        {
            _display.AspectRatioChanged += OnAspectRatioChanged;
            // Called directly once, so that the scale fits before the first change is reported.
            OnAspectRatioChanged(_display);
        }
        else if (Window.Width != Window.Height && (Window.Width < Window.Height) == (_orientation == Orientation.Portrait))
        {
            Transform.LocalScale = _scaledScale;
        }
    }

    protected override void OnDestroyed()
    {
        if (_display is not null)
        {
            _display.AspectRatioChanged -= OnAspectRatioChanged;
        }
    }

    private void OnAspectRatioChanged(IDisplay display)
    {
        ArgumentNullException.ThrowIfNull(display);
        // A ratio of 0.5 gives the scaled size for Portrait and the starting size for Landscape;
        // exactly 1 counts as Landscape.
        Transform.LocalScale = (display.ContentAspectRatio < 1) == (_orientation == Orientation.Portrait) ? _scaledScale : _initialScale;
    }
}
