namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Flies to a place and looks at the same thing all the way.</summary>
public class MoveToNoLerpState : MoveToState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Camera3DManager.Instance?.LookAtObject = CameraTarget?.TargetLookAt;
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Camera3DManager.Instance?.LookAtObject = null;
    }
}
