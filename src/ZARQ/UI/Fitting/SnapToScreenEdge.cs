using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;
using Roded.UI.Components;

namespace ZARQ.UI.Fitting;

/// <summary>Keeps something at its share of the screen's width and height: 0.5 is the right or the upper edge.</summary>
public sealed class SnapToScreenEdge : SceneComponent
{
    [Authored]
    private RepositiontoResizeCamAxis m_RepositionAxis = RepositiontoResizeCamAxis.XAndY;

    [Authored]
    private bool m_RespectSafeArea;

    [Authored]
    private float m_ScreenPositionRatio_X;

    [Authored]
    private float m_ScreenPositionRatio_Y;

    private Camera m_Camera;

    /// <summary>How much of the screen is left between its notches, as if there were one on either side.</summary>
    public static (float X, float Y) GetSafeAreaRatiosForSymmetricInsets()
    {
        if (!CoreServices.TryGet<IHardwareService>(out var hardware) || hardware.GetDevice<IDisplay>() is not { } display)
        {
            return (1, 1);
        }
        // The cutouts are given for an upright screen.
        return (1 - 2 * display.Cutouts.Sum(static cutout => cutout.Height) / Window.Width, 1 - 2 * display.Cutouts.Sum(static cutout => cutout.Width) / Window.Height);
    }

    public void Reposition()
    {
        var (width, height) = SetScreenDimensions();
        var place = Transform.Position;
        if (m_RepositionAxis != RepositiontoResizeCamAxis.YOnly)
        {
            place.X = width * m_ScreenPositionRatio_X;
        }
        if (m_RepositionAxis != RepositiontoResizeCamAxis.XOnly)
        {
            place.Y = height * m_ScreenPositionRatio_Y;
        }
        Transform.Position = place;
    }

    protected override void OnCreated()
    {
        Setup();
        Reposition();
    }

    protected override void OnDestroyed() => CameraManager.OnOrthograpicCameraSizeChanged -= Reposition;

    private void Setup()
    {
        if (CameraManager.Instance is { } cameras)
        {
            m_Camera = cameras.GUICamera;
            CameraManager.OnOrthograpicCameraSizeChanged -= Reposition;
            CameraManager.OnOrthograpicCameraSizeChanged += Reposition;
        }
    }

    private (float Width, float Height) SetScreenDimensions()
    {
        if (!Alive(m_Camera))
        {
            Setup();
        }
        var size = Alive(m_Camera) ? new Vector2(2 * m_Camera.OrthographicSize * m_Camera.Aspect, 2 * m_Camera.OrthographicSize) : new Vector2(Window.Width, Window.Height);
        var (x, y) = m_RespectSafeArea ? GetSafeAreaRatiosForSymmetricInsets() : (1, 1);
        return (size.X * x, size.Y * y);
    }
}
