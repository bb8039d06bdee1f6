/*
 * Fits a camera's viewport to the content area of the display device. OnEnabled finds the display
 * through the hardware service and follows its aspect changes until OnDisabled.
 */
using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;

namespace Roded.Cameras.Behaviours;

/// <summary>Keeps a camera to the part of the screen where the game is.</summary>
public class ViewportAspectConstraint : SceneComponent
{
    /// <summary>The one beside it unless another is named.</summary>
    [Authored]
    private Camera _camera;

    private IDisplay _display;

    public void Apply(IDisplay display)
    {
        ArgumentNullException.ThrowIfNull(display);
        if (Alive(_camera))
        {
            var area = display.ContentArea;
            // The viewport is in fractions of the window: an area starting at 100 and 800 wide, in
            // a window 1000 wide, gives X 0.1 and Width 0.8.
            _camera.Viewport = new Rect(area.X / Window.Width, area.Y / Window.Height, area.Width / Window.Width, area.Height / Window.Height);
        }
    }

    protected override void OnCreated() => _camera = IfAlive(_camera) ?? GetComponent<Camera>();

    protected override void OnEnabled()
    {
        if (CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.TryGetDevice(out _display))
        {
            _display.AspectRatioChanged += Apply;
            // The event tells only of later changes, so the present area is applied here.
            Apply(_display);
        }
    }

    protected override void OnDisabled()
    {
        // Null when no display was found on enabling.
        _display?.AspectRatioChanged -= Apply;
        _display = null;
    }
}
