using Engine.Drawing;
using Engine.Films;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;

namespace Roded.Videos.Output.Video;

public enum CameraPlane
{
    /// <summary>Behind everything.</summary>
    FarClip = 0,

    /// <summary>Before everything.</summary>
    NearClip = 1,
}

/// <summary>Shows a film over the whole picture of the interface's camera.</summary>
public sealed class CameraVideoTarget : VideoTarget
{
    [Authored]
    private Camera _camera;

    [Authored]
    private float _cameraAlpha = 1;

    [Authored]
    private CameraPlane _cameraPlane;

    public override VideoRenderMode RenderMode => _cameraPlane == CameraPlane.NearClip ? VideoRenderMode.CameraNearPlane : VideoRenderMode.CameraFarPlane;

    [AliveOrNull]
    public Camera TargetCamera => CameraManager.Existing is { } cameras ? cameras.GUICamera : IfAlive(_camera);

    public float TargetCameraAlpha => _cameraAlpha;

    protected override Vector2 GetTargetSize() => Alive(_camera) ? new Vector2(_camera.OrthographicSize * 2, _camera.OrthographicSize) : Vector2.Zero;

    protected override void SetScaledSize(Vector2 size)
    {
        if (Alive(_camera))
        {
            _camera.OrthographicSize = size.Y;
        }
    }
}
