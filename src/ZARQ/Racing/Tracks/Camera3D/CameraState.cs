using Engine.Objects;
using Roded.Patterns.States;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Decides the place and the target of a track's camera.</summary>
public class CameraState : State
{
    /// <summary>The name of the state in the context, one of <see cref="Camera3D.StateId"/>.</summary>
    public string CameraStateId = "";

    [AliveOrNull]
    protected CameraContext CameraContext => IfAlive(CurrentContext as CameraContext);

    protected override void OnCreated()
    {
        base.OnCreated();
        StateId = CameraStateId;
    }

    /// <summary>Begins a move.</summary>
    protected static void GoTo(Transform position, Transform lookAt)
    {
        if (Camera3DManager.Instance is not { } camera)
        {
            return;
        }
        camera.SnapToPosition = false;
        if (Alive(position))
        {
            camera.CameraPositionTarget = position.Position;
        }
        if (Alive(lookAt))
        {
            camera.CameraLookAtTarget = lookAt.Position;
        }
    }
}
