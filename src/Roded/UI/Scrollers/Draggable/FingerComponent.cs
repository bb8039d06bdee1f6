using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>Follows one finger through the world, always as far before the camera.</summary>
public sealed class FingerComponent : SceneComponent
{
    private const int Idle = -1;
    private const float LeastMove = 0.001f;

    /// <summary>Its place at the beginning of the frame.</summary>
    [NotAuthored]
    public Vector3 LastPosition;

    private Camera _camera;
    private Action _onFingerEndedDelegate;

    public int FingerId { get; private set; } = Idle;

    public bool IsActive => FingerId != Idle;

    public Vector3 Position => Transform.Position;

    public Vector3 DeltaPosition => Position - LastPosition;

    /// <param name="useThreshold">A hand that trembles doesn't count.</param>
    public bool IsMoving(bool useThreshold) => useThreshold ? DeltaPosition.Length > LeastMove : DeltaPosition != Vector3.Zero;

    public bool IsMovingInSameDirection(FingerComponent other) => Vector3.Dot(DeltaPosition.Normalized, other.DeltaPosition.Normalized) >= 0;

    /// <summary>Begins where its finger is now.</summary>
    public void InitPosition()
    {
        Follow();
        LastPosition = Position;
    }

    public void SetCamera(Camera camera) => _camera = camera;

    public void SetFingerId(int fingerID) => FingerId = fingerID >= 0 ? fingerID : FingerId;

    public void SetInactive() => (FingerId, _onFingerEndedDelegate) = (Idle, null);

    public void SetOnFingerEnded(Action callback) => _onFingerEndedDelegate = callback;

    public void OnFingerEnded() => _onFingerEndedDelegate?.Invoke();

    protected override void OnCreated() => LastPosition = Position;

    protected override void OnFrame()
    {
        LastPosition = Position;
        Follow();
    }

    /// <summary>Moves to the finger's place in this frame.</summary>
    internal void Follow()
    {
        _camera = IfAlive(_camera) ?? CameraManager.Instance?.MainCamera;
        if (!IsActive || !Alive(_camera))
        {
            return;
        }
        var touches = Input.Touches;
        for (var i = 0; i < touches.Count; i++)
        {
            if (touches[i].Finger == FingerId)
            {
                Transform.Position = _camera.ScreenToWorld(new Vector3(touches[i].Position.X, touches[i].Position.Y, _camera.WorldToScreen(Position).Z));
            }
        }
    }
}
