using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Catches up with a vehicle and stays with it, from one side and so many metres away, until a finger drags the view.</summary>
public class FollowState : CameraState
{
    // Metres a second, while it catches up.
    private const float Slowest = 100, Fastest = 700;

    /// <summary>Null for the vehicle of the first player.</summary>
    public Transform Target;

    /// <summary>The direction of the view, in degrees.</summary>
    public Vector3 FollowRotation;

    /// <summary>In metres.</summary>
    public float FollowDistance;

    /// <summary>How fast the distance changes.</summary>
    public float FollowDistanceLerpVelocityMultiplier = 3;

    /// <summary>Marks the place for the camera. One is made if content sets none.</summary>
    public Transform RotationTarget;

    /// <summary><see cref="FollowDistance"/> glides to this value.</summary>
    public float TargetDistance;

    [AliveOrNull]
    private DragState Drag => CameraContext?.GetState(Camera3D.StateId.DragState.Value) as DragState;

    public override void OnBegin()
    {
        base.OnBegin();
        if (Camera3DManager.Instance is { } camera)
        {
            camera.SnapToPosition = false;
            camera.OnTargetReached += OnArrived;
            (camera.MinVelocity, camera.MaxVelocity) = (Slowest, Fastest);
            UpdateTargets();
        }
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Camera3DManager.Instance?.OnTargetReached -= OnArrived;
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (TargetDistance != FollowDistance)
        {
            FollowDistance = Maths.Lerp(FollowDistance, TargetDistance, Clock.Delta * FollowDistanceLerpVelocityMultiplier);
        }
    }

    public override void LateUpdateState()
    {
        base.LateUpdateState();
        UpdateTargets();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!Alive(RotationTarget))
        {
            TargetDistance = FollowDistance;
            RotationTarget = new SceneObject("RotationTarget", Transform).Transform;
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Drag?.OnDragBegin += OnDragBegin;
    }

    protected override void OnDestroyed()
    {
        Drag?.OnDragBegin -= OnDragBegin;
        base.OnDestroyed();
    }

    private static void OnArrived() => Camera3DManager.Instance?.SnapToPosition = true;

    private void UpdateTargets()
    {
        Target = IfAlive(Target) ?? PlayerManager.Instance?.FirstPlayer?.Vehicle?.Transform;
        if (Alive(Target) && Camera3DManager.Instance is { } camera)
        {
            var turn = Quaternion.FromEuler(FollowRotation.X, FollowRotation.Y, FollowRotation.Z);
            RotationTarget.SetPose(Target.Position - turn * Vector3.Forward * FollowDistance, turn);
            (camera.CameraPositionTarget, camera.CameraLookAtTarget) = (RotationTarget.Position, Target.Position);
        }
    }

    // Dragging starts only after the camera has caught up with the vehicle.
    private void OnDragBegin()
    {
        if (IsRunning && Camera3DManager.Instance is { SnapToPosition: true })
        {
            (IsDone, NextStateID) = (true, Camera3D.StateId.DragState.Value);
        }
    }
}
