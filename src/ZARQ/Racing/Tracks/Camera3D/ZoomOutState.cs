using Engine.Objects;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Shows all of the track from afar.</summary>
public class ZoomOutState : CameraState
{
    public Transform ZoomOutPosition;
    public Transform ZoomOutLookAtTarget;

    public override void OnBegin()
    {
        base.OnBegin();
        GoTo(ZoomOutPosition, ZoomOutLookAtTarget);
    }
}
