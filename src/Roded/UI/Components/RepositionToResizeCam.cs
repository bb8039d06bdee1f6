/*
 * Shifts an interface object in proportion to how far the visible screen differs from the size it
 * was placed for. OnCreated makes the first placement and listens for display and camera changes,
 * while OnFrame checks again each frame. These all lead to Refresh, which measures the screen in
 * camera units and repositions when the size has changed or the caller forces it. GetNewPosition
 * works from the stored start position, not the current one, so repeated calls don't add up.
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

public enum RepositiontoResizeCamAxis
{
    XAndY = 0,
    XOnly = 1,
    YOnly = 2,
}

/// <summary>
/// Moves an object outwards on larger screens and inwards on smaller ones, off the parts that a notch hides and off those
/// that others have reserved.
/// </summary>
public class RepositionToResizeCam : SceneComponent
{
    public event Action PositionUpdated;

    /// <summary>The interface's unless another is named.</summary>
    public Camera Camera;

    public RepositiontoResizeCamAxis RepositionAxis = RepositiontoResizeCamAxis.XAndY;

    /// <summary>The screen it was placed for, in units of the camera.</summary>
    public Vector2 DefaultSize = new(1024, 768);

    /// <summary>Counts as further out by this much.</summary>
    public float TweakOffset;

    public bool RespectSafeArea;
    public RepositiontoResizeCamAxis SafeAreaAxis = RepositiontoResizeCamAxis.XAndY;

    [NotAuthored]
    public float ScreenHeight;

    [NotAuthored]
    public float ScreenWidth;

    /// <summary>
    /// Setting this through StartPosition moves nothing by itself; Refresh(true) makes it take
    /// effect at once.
    /// </summary>
    private Vector3 _startPosition;
    private bool _initialized;
    private Vector2 _scaler = Vector2.One;
    private IDisplay _display;

    /// <summary>Where it stands on the screen it was placed for.</summary>
    public Vector3 StartPosition
    {
        get => _startPosition;
        set => _startPosition = value;
    }

    /// <summary>Makes the screen count as wider and higher.</summary>
    public Vector2 Scaler { set => _scaler = value; }

    public virtual void Refresh() => Refresh(false);

    public virtual void Refresh(bool forceReposition)
    {
        // Looked for again at each call, and so each frame, until there is a camera.
        if (!Alive(Camera))
        {
            Setup();
            if (!Alive(Camera))
            {
                return;
            }
        }
        var (width, height) = MeasureScreen();
        // Forcing skips the comparison but not ShouldReposition. The new size is stored only when
        // the move goes ahead, so a change that was refused is tried again at the next call.
        if ((forceReposition || width != ScreenWidth || height != ScreenHeight) && ShouldReposition())
        {
            (ScreenWidth, ScreenHeight) = (width, height);
            Reposition();
        }
    }

    protected virtual void Setup()
    {
        Camera = IfAlive(Camera) ?? CameraManager.Instance?.GUICamera;
        if (Alive(Camera))
        {
            (ScreenWidth, ScreenHeight) = MeasureScreen();
        }
        // Only the first time: a later call, after the camera was lost, would find the object
        // already moved and take that for its start.
        if (!_initialized)
        {
            (_initialized, _startPosition) = (true, Transform.LocalPosition);
        }
    }

    protected void Reposition() => Reposition(ScreenWidth, ScreenHeight);

    protected void Reposition(float screenWidth, float screenHeight)
    {
        Transform.LocalPosition = GetNewPosition(screenWidth, screenHeight);
        Guard.Raise(PositionUpdated);
    }

    protected virtual Vector3 GetNewPosition(float screenWidth, float screenHeight)
    {
        var (x, y) = (_startPosition.X + TweakOffset, _startPosition.Y + TweakOffset);
        var place = _startPosition;
        // With a DefaultSize.X of 1024, a width of 1280 gives a factor of 0.25, so an object at
        // 400 with a TweakOffset of 20 moves by 0.25 * 420 = 105 to 505. At a width of 768 it
        // moves in to 295.
        place.X += RepositionAxis == RepositiontoResizeCamAxis.YOnly ? 0 : (screenWidth / DefaultSize.X - 1) * x;
        place.Y += RepositionAxis == RepositiontoResizeCamAxis.XOnly ? 0 : (screenHeight / DefaultSize.Y - 1) * y;
        if (RespectSafeArea)
        {
            var area = GetSafeArea();
            // A pixel off is no reason to jump.
            var (min, max) = (area.Min - Vector2.One, area.Max + Vector2.One);
            var point = Camera.WorldToScreen(place);
            if ((SafeAreaAxis != RepositiontoResizeCamAxis.YOnly && point.X < min.X) || point.X > max.X)
            {
                // Replaces the shift above instead of adding to it: where 1800 of 2000 pixels are
                // usable, 500 becomes 450.
                place.X = area.Width / Window.Width * x;
            }
            if ((SafeAreaAxis != RepositiontoResizeCamAxis.XOnly && point.Y < min.Y) || point.Y > max.Y)
            {
                place.Y = area.Height / Window.Height * y;
            }
        }
        if (CoreServices.TryGet<IUIService>(out var service))
        {
            foreach (var reservation in service.GetScreenSpaceReservations())
            {
                // Each step starts from the place that the one before left, so the order of the
                // reservations can matter.
                if (reservation is SafeAreaScreenSpaceReservation)
                {
                    place = StepOutOf(reservation.Area, place);
                }
            }
        }
        return place;
    }

    protected virtual bool ShouldReposition() => true;

    protected override void OnCreated()
    {
        if (CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.GetDevice<IDisplay>() is { } display)
        {
            _display = display;
            _display.AspectRatioChanged += OnAspectRatioChanged;
            OnAspectRatioChanged(_display);
        }
        else
        {
            Refresh(true);
        }
        CameraManager.OnOrthograpicCameraSizeChanged += Refresh;
    }

    protected override void OnFrame() => Refresh();

    protected override void OnDestroyed()
    {
        if (_display is not null)
        {
            _display.AspectRatioChanged -= OnAspectRatioChanged;
        }
        // The event is static and would otherwise hold on to the destroyed object and go on
        // calling it.
        CameraManager.OnOrthograpicCameraSizeChanged -= Refresh;
    }

    // Towards the middle of the screen, the shorter way.
    private static Vector3 StepOutOf(Rect area, Vector3 place)
    {
        if (!area.Contains(place))
        {
            return place;
        }
        // Zero clamped into the area gives its point nearest the middle. For an area from (300,
        // 200) to (500, 400) that is (300, 200); a place at (450, 250) is 150 away in X and 50 in
        // Y, so only Y changes, to 200.
        var edge = new Vector2(Math.Clamp(0, area.Min.X, area.Max.X), Math.Clamp(0, area.Min.Y, area.Max.Y));
        float x = MathF.Abs(edge.X - place.X), y = MathF.Abs(edge.Y - place.Y);
        return x > 0 && (y == 0 || x < y) ? place with { X = edge.X } : place with { Y = edge.Y };
    }

    private void OnAspectRatioChanged(IDisplay display)
    {
        ArgumentNullException.ThrowIfNull(display);
        Refresh(true);
    }

    private (float Width, float Height) MeasureScreen()
    {
        // An orthographic size of 384 shows 768 units of height, and a camera of 2048 by 1536
        // pixels makes that 1024 wide.
        var (pixels, height) = (Camera.PixelRect, Camera.OrthographicSize * 2);
        var width = height * pixels.Width / pixels.Height;
        if (RespectSafeArea)
        {
            var area = GetSafeArea();
            (width, height) = (area.Width / pixels.Width * width, area.Height / pixels.Height * height);
        }
        return (width * _scaler.X, height * _scaler.Y);
    }

    private Rect GetSafeArea()
    {
        if (!CoreServices.TryGet<IHardwareService>(out var hardware) || hardware.GetDevice<IDisplay>() is not { } display)
        {
            return default;
        }
        var (all, safe) = (display.ContentArea, display.ContentSafeArea);
        // The axis that isn't limited keeps its full extent, so with XOnly a notch at the top
        // changes nothing in height.
        return SafeAreaAxis switch
        {
            RepositiontoResizeCamAxis.XAndY => safe,
            RepositiontoResizeCamAxis.XOnly => new Rect(safe.X, all.Y, safe.Width, all.Height),
            RepositiontoResizeCamAxis.YOnly => new Rect(all.X, safe.Y, all.Width, safe.Height),
            _ => all,
        };
    }
}
