namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Flies to a place and stays there.</summary>
public class MoveToState : CameraState
{
    public CameraTarget CameraTarget;

    public override void OnBegin()
    {
        base.OnBegin();
        GoTo(CameraTarget?.TargetPosition, CameraTarget?.TargetLookAt);
    }
}
