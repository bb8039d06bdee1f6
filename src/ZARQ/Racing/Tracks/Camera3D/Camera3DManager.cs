using System;
using Engine;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>Moves the camera of a track to where the states of its context want it: slowly at first and at last, fastest half way.</summary>
public class Camera3DManager : SceneComponent
{
    // In metres: the camera has arrived when it is nearer to its target than this.
    private const float _minDistance = 0.0001f;

    private static Camera3DManager s_instance;

    public Camera Camera;

    public CameraContext CameraContext;

    /// <summary>Metres a second at both ends of a move.</summary>
    public float MinVelocity = 50;

    /// <summary>Metres a second half way.</summary>
    public float MaxVelocity = 100;

    private Action _onTargetReached;
    private Vector3 _cameraPositionTarget;
    private Vector3 _smoothingVelocity;

    /// <summary>Raised when the camera arrives; then all handlers are removed.</summary>
    public event Action OnTargetReached
    {
        add => _onTargetReached += value;
        remove => _onTargetReached -= value;
    }

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>The manager of the scene, or null.</summary>
    [AliveOrNull]
    public static Camera3DManager Instance => IfAlive(s_instance);

    /// <summary>Some states keep the camera pointed at this object.</summary>
    [AliveOrNull]
    public Transform LookAtObject { get => IfAlive(field); set; }

    /// <summary>The object on which the camera rides.</summary>
    [AliveOrNull]
    public Transform PiggyBackObject { get => IfAlive(field); set; }

    /// <summary>The ground of the last call that looked for a place below a finger.</summary>
    public (Vector3 Normal, Vector3 Point) GroundPlane { get; private set; }

    public Vector3 CameraLookAtTarget { get; set; }

    public Vector3 CurrentLookAtPosition { get; set; }

    /// <summary>The place that the camera looked at when the last move began.</summary>
    public Vector3 InitialLookAtPosition { get; private set; }

    /// <summary>The camera jumps to its target instead of gliding there.</summary>
    public bool SnapToPosition { get; set; }

    /// <summary>The length of the last move, in metres.</summary>
    public float InitialDistanceFromTargetPosition { get; private set; }

    /// <summary>The current speed, in metres a second.</summary>
    public float Velocity { get; private set; }

    /// <summary>Setting this starts a new move.</summary>
    public Vector3 CameraPositionTarget
    {
        get => _cameraPositionTarget;
        set
        {
            _cameraPositionTarget = value;
            InitialDistanceFromTargetPosition = Vector3.Distance(Camera.Transform.Position, value);
            InitialLookAtPosition = CurrentLookAtPosition;
        }
    }

    /// <summary>Moves the camera one step towards its target.</summary>
    public virtual void UpdateCamera()
    {
        if (!Alive(Camera))
        {
            return;
        }
        var place = Camera.Transform;
        var state = IfAlive(CameraContext)?.CurrentState;
        if (SnapToPosition)
        {
            (place.Position, CurrentLookAtPosition) = (CameraPositionTarget, CameraLookAtTarget);
        }
        else if (state is PiggyBackState && LookAtObject is { } seen && PiggyBackObject is { } carrier)
        {
            CheckDestination();
            (place.Position, CurrentLookAtPosition) = (carrier.Position, seen.Position);
        }
        else if (InitialDistanceFromTargetPosition > 0)
        {
            Move(place);
            CheckDestination();
            var done = 1 - Vector3.Distance(place.Position, CameraPositionTarget) / InitialDistanceFromTargetPosition;
            CurrentLookAtPosition = state is MoveToNoLerpState && LookAtObject is { } kept ? kept.Position : Vector3.Lerp(InitialLookAtPosition, CameraLookAtTarget, Maths.Clamp01(done));
        }
        else
        {
            CurrentLookAtPosition = Vector3.MoveTowards(CurrentLookAtPosition, CameraLookAtTarget, Velocity * Clock.Delta);
            CheckDestination();
        }
        if (CurrentLookAtPosition != place.Position)
        {
            place.LookAt(CurrentLookAtPosition);
        }
    }

    /// <summary>The place on level ground that one sees at a point of the screen.</summary>
    public Vector3 GetWorldPositionFromScreen(Vector3 screenPoint, float groundHeight)
    {
        GroundPlane = (Vector3.Up, new Vector3(0, groundHeight, 0));
        var ray = Camera.ScreenToRay((Vector2)screenPoint);
        return MathF.Abs(ray.Direction.Y) < 1e-6f ? ray.Origin : ray.At((groundHeight - ray.Origin.Y) / ray.Direction.Y);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        s_instance = this;
    }

    protected override void OnDestroyed()
    {
        if (s_instance == this)
        {
            s_instance = null;
        }
        base.OnDestroyed();
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_instance = null;

    private void Move(Transform place)
    {
        var left = Vector3.Distance(place.Position, CameraPositionTarget) / InitialDistanceFromTargetPosition;
        Velocity = MinVelocity + (MaxVelocity - MinVelocity) * MathF.Sin(left * MathF.PI);
        var smoothTime = InitialDistanceFromTargetPosition / Velocity * (1 + MathF.Cos((1 - left) * (1 - left) * MathF.PI)) / 2;
        place.Position = Vector3.SmoothDamp(place.Position, CameraPositionTarget, ref _smoothingVelocity, smoothTime, float.PositiveInfinity, Clock.Delta);
    }

    private void CheckDestination()
    {
        if (Vector3.Distance(Camera.Transform.Position, CameraPositionTarget) <= _minDistance)
        {
            var told = _onTargetReached;
            _onTargetReached = null;
            told?.Invoke();
        }
    }
}
