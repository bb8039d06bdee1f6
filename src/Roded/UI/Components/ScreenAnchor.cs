/*
 * Keeps an object at the same share of the screen's width and height as on its reference screen.
 * OnEnabled records the authored world position, and OnFrame maps it each frame through the named
 * camera onto the camera's or the window's pixels, cut to the safe area if that is enabled. X and
 * Y set by others are therefore overwritten, while a changed Z is kept.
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

namespace Roded.UI.Components;

/// <summary>
/// Moves an object when the screen has another shape than the one for which it was placed, so that it stays at the same edge.
/// </summary>
public sealed class ScreenAnchor : SceneComponent
{
    private enum RemapMode
    {
        None = 0,
        Screen = 1,
        Viewport = 2,
    }

    [Authored]
    private string _cameraID = "GUICamera";

    /// <summary>The screen it was placed for, with its middle at zero.</summary>
    [Authored]
    private Vector2Int _referenceResolution = new(1024, 768);

    [Authored]
    private RemapMode _horizontalMode = RemapMode.Viewport;

    [Authored]
    private RemapMode _verticalMode = RemapMode.Viewport;

    [Authored]
    private bool _isSafeAreaEnabled = true;

    private Vector3 _initialPosition;
    private Transform _transform;

    // Screens are put at another depth when they open.
    private Vector3 InitialPosition => _initialPosition with { Z = _transform.Position.Z };

    protected override void OnCreated() => _transform = Transform;

    protected override void OnEnabled() => _initialPosition = _transform.Position;

    /// <summary>
    /// Puts the authored place back, or the next OnEnabled would record the mapped one and map it a
    /// second time.
    /// </summary>
    protected override void OnDisabled() => _transform.Position = InitialPosition;

    protected override void OnFrame()
    {
        if (string.IsNullOrEmpty(_cameraID))
        {
            return;
        }
        var place = Remap(InitialPosition, _cameraID);
        if (place != _transform.Position)
        {
            _transform.Position = place;
        }
    }

    private Vector3 Remap(Vector3 position, string cameraID)
    {
        ArgumentNullException.ThrowIfNull(cameraID);
        if (CameraManager.Instance?[cameraID] is not { } camera)
        {
            return position;
        }
        // Each axis may have its own mode, so the position is mapped twice and one coordinate is
        // taken from each result.
        return new Vector3(Remap(position, camera, _horizontalMode).X, Remap(position, camera, _verticalMode).Y, position.Z);
    }

    private Vector3 Remap(Vector3 position, Camera camera, RemapMode mode)
    {
        var area = mode switch
        {
            RemapMode.Viewport => camera.PixelRect,
            RemapMode.Screen => new Rect(0, 0, Window.Width, Window.Height),
            _ => default,
        };
        if (_isSafeAreaEnabled && CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.GetDevice<IDisplay>() is { } display && display.SafeArea.Overlaps(area))
        {
            area = area.Shared(display.SafeArea);
        }
        // Without an area the position comes back unchanged, which is how None leaves its axis
        // alone.
        if (area == default)
        {
            return position;
        }
        Vector2 size = new(_referenceResolution.X, _referenceResolution.Y);
        // An X of 412 on a width of 1024 is a share of 0.902, which is pixel 1848 in an area 2048
        // wide that starts at 0. Places beyond the reference screen are clamped to the area's
        // border.
        var share = new Vector2(Math.Clamp(position.X / size.X + 0.5f, 0, 1), Math.Clamp(position.Y / size.Y + 0.5f, 0, 1));
        var point = area.Min + Vector2.Scale(share, area.Size);
        return camera.ScreenToWorld(new Vector3(point.X, point.Y, position.Z));
    }
}
