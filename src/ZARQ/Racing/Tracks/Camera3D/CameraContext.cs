using Roded.Patterns.States;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Moves the camera when its state has said where to.</summary>
public class CameraContext : Context
{
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        Camera3DManager.Instance?.UpdateCamera();
    }
}
