using System;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Cameras;
using Roded.Patterns.Observer;
using Roded.Touches;

namespace Roded.UI.Scrollers.Draggable;

public enum TransformType
{
    Draggable = 0,
    Rotatable = 1,
    Scalable = 2,
    All = 3,
    None = 4,
}

/// <summary>The notifications for observers.</summary>
public enum TransformableTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

/// <summary>Lets a finger move an object, and a second one turn it and change its size. One object at a time.</summary>
public class TransformableController : Subject, ITouchable
{
    private const float NearestFingers = 1e-3f;

    private static readonly object s_touchMove = TransformableTouchStates.TouchMove;

    private static FingerController s_fingerController;
    private static TransformableController s_taker;

    public float MinScaleRatio = 0.5f;
    public float MaxScaleRatio = 2;
    public TouchPriority TouchPriority = TouchPriority.Medium;
    public bool SwallowsTouches = true;
    public bool HandleMultipleTouch = true;
    public TransformType Type = TransformType.All;
    public bool IsEnabled = true;

    /// <summary>Hears every touch as well, and may refuse them.</summary>
    [NotAuthored]
    public ITouchable DraggableObject;

    public SoundClip SfxTouchBegin;
    public SoundClip SfxTouchEnd;

    /// <summary>The size it is created with is the one for a ratio of 1.</summary>
    public bool UseLocalScaleAtStart = true;

    /// <summary>Sizes are those in the world.</summary>
    public bool UseLossyScale;

    [NotAuthored]
    public Vector3 Offset;

    /// <summary>The camera that sees the object: that of the interface, or else that of the world.</summary>
    public Camera Camera;

    [NotAuthored]
    public FingerComponent FirstFinger;

    [NotAuthored]
    public FingerComponent SecondFinger;

    [NotAuthored]
    public Vector3 StartingLocalScale = Vector3.One;

    private Vector3 _currentTouchedPosition;

    // The values at the moment when the second finger came.
    private float _initialDistance;
    private float _initialScaleRatio = 1;
    private float _initialTheta;
    private float _onSecondFingerRotation;

    [Authored]
    private bool _isZScaleEnabled = true;

    public Vector3 CurrentTouchedPosition => _currentTouchedPosition;

    public float CurrentScaleRatio { get; set; } = 1;

    /// <summary>How large it would be without limits.</summary>
    public float UnclampedScaleRatio { get; protected set; } = 1;

    public TouchableComponent TouchComponent { get; private set; }

    public bool IsUsingTwoFingers => Alive(SecondFinger);

    public bool IsTryingToScale => Alive(FirstFinger) && Alive(SecondFinger);

    public virtual bool IsRotatable() => Type is TransformType.Rotatable or TransformType.All;

    public virtual bool IsScalable() => Type is TransformType.Scalable or TransformType.All;

    public virtual bool IsDraggable() => Type is TransformType.Draggable or TransformType.All;

    public virtual bool IsTransformable() => Type != TransformType.None;

    /// <summary>After its priority and the like have changed.</summary>
    public void UpdateTouchHandlerProperties()
    {
        if (TouchComponent is not null)
        {
            TouchComponent.UnregisterTouchComponent();
            TouchComponent.RegisterTouchComponent(TouchPriority);
            (TouchComponent.TouchHandler.SwallowsTouches, TouchComponent.TouchHandler.HandleMultipleTouch) = (SwallowsTouches, HandleMultipleTouch);
        }
    }

    public void ClearTouches()
    {
        if (TouchComponent is not null)
        {
            TouchComponent.TouchHandler.ClaimedTouches.Clear();
            Reset();
        }
    }

    public void SetClampedScaleRatio(float ratio) => (UnclampedScaleRatio, CurrentScaleRatio) = (ratio, Math.Clamp(ratio, MinScaleRatio, MaxScaleRatio));

    public void SetTransformableScale(float ratio)
    {
        SetClampedScaleRatio(ratio);
        SetTransformableScale();
    }

    public void SetTransformableScale()
    {
        var scale = new Vector3(StartingLocalScale.X * CurrentScaleRatio, StartingLocalScale.Y * CurrentScaleRatio, StartingLocalScale.Z * (_isZScaleEnabled ? CurrentScaleRatio : 1));
        if (UseLossyScale)
        {
            Vector3 local = Transform.LocalScale, world = Transform.LossyScale;
            scale = new Vector3(scale.X * local.X / world.X, scale.Y * local.Y / world.Y, _isZScaleEnabled ? scale.Z * local.Z / world.Z : scale.Z);
        }
        Transform.LocalScale = scale;
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        if (Alive(FirstFinger) || !IsEnabled || Alive(s_taker))
        {
            return false;
        }
        s_taker = this;
        _currentTouchedPosition = Camera.ScreenToWorld(touch.Position);
        Offset = new Vector3(Transform.Position.X - _currentTouchedPosition.X, Transform.Position.Y - _currentTouchedPosition.Y);
        MakeFingerController();
        s_fingerController.UpdateFingers();
        FirstFinger = s_fingerController.GetFinger(touch.FingerId);
        if (Alive(FirstFinger))
        {
            Bring(FirstFinger);
            Offset = new Vector3(Transform.Position.X - FirstFinger.Position.X, Transform.Position.Y - FirstFinger.Position.Y);
            FindSecondFinger();
        }
        var isTaken = !Alive(DraggableObject) || DraggableObject.OnTouchBegan(touch);
        if (!isTaken)
        {
            Reset();
        }
        Play(SfxTouchBegin);
        NotifyObservers(TransformableTouchStates.TouchStart);
        return isTaken;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        if (!IsEnabled)
        {
            return;
        }
        if (IsDraggable())
        {
            // The finger's object may only be moved later in this frame, and this may be the last movement.
            IfAlive(FirstFinger)?.Follow();
            var finger = Alive(FirstFinger) ? FirstFinger.Position : _currentTouchedPosition = Camera.ScreenToWorld(touch.Position);
            Transform.Position = new Vector3(finger.X + Offset.X, finger.Y + Offset.Y, Transform.Position.Z + Offset.Z);
            _currentTouchedPosition = Alive(FirstFinger) ? Transform.Position - Offset : _currentTouchedPosition;
        }
        IfAlive(DraggableObject)?.OnTouchMoved(touch);
        NotifyObservers(s_touchMove);
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        _currentTouchedPosition = Camera.ScreenToWorld(touch.Position);
        Play(SfxTouchEnd);
        Reset();
        IfAlive(DraggableObject)?.OnTouchEnded(touch);
        NotifyObservers(TransformableTouchStates.TouchEnd);
    }

    protected override void OnCreated()
    {
        if (UseLocalScaleAtStart)
        {
            StartingLocalScale = UseLossyScale ? Transform.LossyScale : Transform.LocalScale;
        }
    }

    protected override void OnFirstFrame()
    {
        TouchComponent = new TouchableComponent(this);
        UpdateTouchHandlerProperties();
        Camera = IfAlive(Camera) ?? FindCamera();
        MakeFingerController();
        ClearTouches();
    }

    protected override void OnFrame()
    {
        if (!Alive(FirstFinger) || !IsEnabled)
        {
            return;
        }
        FindSecondFinger();
        if (!IsTransformable() || !Alive(SecondFinger))
        {
            return;
        }
        var way = SecondFinger.Position - FirstFinger.Position;
        if (_initialDistance < NearestFingers)
        {
            // On top of each other they have neither distance nor direction.
            Measure(way);
            return;
        }
        SetClampedScaleRatio(((Vector2)way).Length / _initialDistance * _initialScaleRatio);
        if (IsScalable())
        {
            SetTransformableScale();
        }
        if (IsRotatable() && (FirstFinger.IsMoving(false) || SecondFinger.IsMoving(false)))
        {
            var angle = AngleOf(way) - _initialTheta;
            angle -= MathF.Floor(angle / 360) * 360;
            var euler = Transform.LocalEuler;
            Transform.LocalEuler = new Vector3(euler.X, euler.Y, (angle > 180 ? angle - 360 : angle) + _onSecondFingerRotation);
        }
    }

    protected override void OnDestroyed()
    {
        // Otherwise no other object could be touched any more.
        Reset();
        base.OnDestroyed();
        TouchComponent?.UnregisterTouchComponent();
        TouchComponent = null;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => (s_fingerController, s_taker) = (null, null);

    private static float AngleOf(Vector3 way) => MathF.Atan2(way.Y, way.X) * Maths.DegreesPerRadian;

    private static void Play(SoundClip sound)
    {
        if (Alive(sound))
        {
            AudioManager.Instance?.PlaySFX(sound);
        }
    }

    [AliveOrNull]
    private Camera FindCamera()
        => CameraManager.Instance is not { } cameras ? null
            : cameras.GUICamera is { } screen && (screen.LayerMask >> SceneObject.Layer & 1) != 0 ? screen
            : IfAlive(cameras.MainCamera);

    private void MakeFingerController()
    {
        if (!Alive(s_fingerController))
        {
            s_fingerController = new SceneObject("FingerController", Transform.Parent).AddComponent<FingerController>();
        }
    }

    private void FindSecondFinger()
    {
        // Not a frame late, or its first move would be lost.
        s_fingerController.UpdateFingers();
        if (s_fingerController.GetAvailableFinger() is not { } finger)
        {
            return;
        }
        SecondFinger = finger;
        finger.SetOnFingerEnded(ReleaseSecondFinger);
        Bring(finger);
        Measure(finger.Position - FirstFinger.Position);
    }

    // Moves a finger's object to the same distance from the camera as this object.
    private void Bring(FingerComponent finger)
    {
        finger.SetCamera(Camera);
        finger.Transform.Position = Transform.Position;
        finger.InitPosition();
    }

    private void Measure(Vector3 way)
        => (_initialDistance, _initialScaleRatio, _onSecondFingerRotation, _initialTheta) = (((Vector2)way).Length, CurrentScaleRatio, Transform.LocalEuler.Z, AngleOf(way));

    private void ReleaseSecondFinger()
    {
        s_fingerController.SetFingerAvailable(SecondFinger);
        SecondFinger = null;
    }

    private void Reset()
    {
        if (Alive(SecondFinger) && Alive(s_fingerController))
        {
            ReleaseSecondFinger();
        }
        (FirstFinger, SecondFinger) = (null, null);
        if (s_taker == this)
        {
            s_taker = null;
        }
    }
}
