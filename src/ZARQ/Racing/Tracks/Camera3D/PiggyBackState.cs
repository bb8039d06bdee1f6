namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Rides along on something.</summary>
public class PiggyBackState : CameraState
{
    public CameraTarget CameraTarget;

    public override void OnBegin()
    {
        base.OnBegin();
        if (Camera3DManager.Instance is { } camera)
        {
            camera.SnapToPosition = false;
            (camera.PiggyBackObject, camera.LookAtObject) = (CameraTarget?.TargetPosition, CameraTarget?.TargetLookAt);
        }
    }

    public override void OnEnd()
    {
        base.OnEnd();
        if (Camera3DManager.Instance is { } camera)
        {
            (camera.PiggyBackObject, camera.LookAtObject) = (null, null);
        }
    }
}
