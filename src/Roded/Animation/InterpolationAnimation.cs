/*
 * Carries a scene object or a camera from its present state to a given one over a set time.
 * InterpolateObject and InterpolateCamera make the carrier object and fill in the targets;
 * IsLocal, IsAnchored and other fields can still be changed before StartAnimation starts the
 * matching routine. Each frame the routine turns the passed time into a ratio, blends start and
 * target with it and writes the result through Put. End finishes both routines as well as
 * StopAnimation: it clears the references, destroys the carrier and then calls back if asked to.
 */
using System;
using System.Collections;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;

namespace Roded.Animation;

/// <summary>
/// The curves are defined by GetInterpolationRatio, not by these names. At half the time Linear and
/// Quad give 0.5, Expo 0.25, Cubique 0.125 and QuadEaseOut 0.75.
/// </summary>
public enum InterpolationEaseInOutType
{
    Linear = 0,
    Quad = 1,
    Expo = 2,
    Cubique = 3,
    QuadEaseOut = 4,
}

/// <summary>
/// Moves, turns and scales a thing, or moves, turns and zooms a camera, until it is where it should be. This component lives on an
/// object of its own below that thing, which is destroyed at the end.
/// </summary>
public sealed class InterpolationAnimation : SceneComponent
{
    /// <summary>
    /// Gets the animated object, or the camera's object. It is called at most once, and not at all
    /// if the carrier is destroyed from outside.
    /// </summary>
    public Action<SceneObject> InterpolationCompleted;

    public Vector3 NewPosition;

    /// <summary>In degrees.</summary>
    public Vector3 NewAngle;

    /// <summary>Of things, not of cameras.</summary>
    public Vector3 NewLocalScale;

    /// <summary>Of cameras: their height in units or their angle of view.</summary>
    public float NewCameraSize;

    /// <summary>In seconds.</summary>
    public float Duration;

    public InterpolationEaseInOutType EaseInOutType;

    /// <summary>Whether places and angles are relative to the parent instead of the world.</summary>
    public bool IsLocal = true;

    /// <summary>The place is that of a part of the interface between its anchors.</summary>
    public bool IsAnchored;

    private SceneObject _animatedObj;
    private Camera _animatedCamera;
    private bool _isStarted;
    private bool _isStopped;
    private bool _isPaused;
    private bool _canPause;
    private bool _isUsingUnscaledTime;

    /// <returns>How far it is, 0 to 1.</returns>
    public static float GetInterpolationRatio(float start, float end, float current, InterpolationEaseInOutType type)
    {
        // The share of time before easing: from 0 to 2, a current of 0.5 gives 0.25. The end has
        // to lie after the start, or the divisor is 0; both routines rule that out by checking
        // Duration first.
        var time = Math.Clamp((current - start) / (MathF.Max(start, end) - start), 0, 1);
        return type switch
        {
            InterpolationEaseInOutType.Quad => 0.5f - 0.5f * MathF.Cos(time * MathF.PI),
            InterpolationEaseInOutType.Expo => time * time,
            InterpolationEaseInOutType.Cubique => time * time * time,
            InterpolationEaseInOutType.QuadEaseOut => 2 * time - time * time,
            _ => time,
        };
    }

    /// <summary>
    /// The clamped ratio keeps the result from running past either end.
    /// </summary>
    public static Vector3 GetInterpolationVector3(Vector3 old, Vector3 next, float ratio) => old + (next - old) * Math.Clamp(ratio, 0, 1);

    /// <summary>An angle between 0 and 360 with the same direction.</summary>
    public static float GetUniversalAngle(float angle) => Math.Clamp(angle - MathF.Floor(angle / 360) * 360, 0, 360);

    /// <summary>An angle with the same direction, from which the way to the other angle is the short one.</summary>
    public static float GetUniversalAngle(float angle, float other)
    {
        // Adds or takes one full turn at most, which is enough for another angle between 0 and
        // 360. From 350 to 10 the distance is 340, so 350 becomes -10 and the way is 20 degrees;
        // from 20 to 300, 20 becomes 380 and the way is 80.
        angle = GetUniversalAngle(angle);
        return MathF.Abs(angle - other) <= 180 || angle == 180 ? angle : angle > 180 ? angle - 360 : angle + 360;
    }

    public static Vector3 GetUniversalAngles(Vector3 angles) => new(GetUniversalAngle(angles.X), GetUniversalAngle(angles.Y), GetUniversalAngle(angles.Z));

    public static Vector3 GetUniversalAngles(Vector3 angles, Vector3 others)
        => new(GetUniversalAngle(angles.X, others.X), GetUniversalAngle(angles.Y, others.Y), GetUniversalAngle(angles.Z, others.Z));

    /// <returns>An animation that waits for <see cref="StartAnimation"/>.</returns>
    public static InterpolationAnimation InterpolateObject(
        SceneObject animated, Vector3 position, Vector3 angles, Vector3 scale, float duration,
        InterpolationEaseInOutType easeType, Action<SceneObject> onCompleted, bool canPause, bool useUnscaleTime = false)
    {
        var animation = Create(animated, position, angles, duration, easeType, onCompleted, canPause);
        (animation._animatedObj, animation.NewLocalScale, animation._isUsingUnscaledTime) = (animated, scale, useUnscaleTime);
        return animation;
    }

    /// <inheritdoc cref="InterpolateObject"/>
    public static InterpolationAnimation InterpolateCamera(
        Camera camera, Vector3 position, Vector3 angles, float size, float duration,
        InterpolationEaseInOutType easeType, Action<SceneObject> onCompleted, bool canPause)
    {
        // The animated object stays unset here, and that is how StartAnimation knows to move the
        // camera.
        var animation = Create(camera.SceneObject, position, angles, duration, easeType, onCompleted, canPause);
        (animation._animatedCamera, animation.NewCameraSize) = (camera, size);
        return animation;
    }

    public void StartAnimation()
    {
        // Runs once per animation; further calls change nothing.
        if (_isStarted)
        {
            return;
        }
        _isStarted = true;
        StopAllRoutines();
        if (Alive(_animatedObj))
        {
            if (SceneObject.ActiveInHierarchy)
            {
                StartRoutine(MoveObject());
            }
        }
        else if (Alive(_animatedCamera))
        {
            StartRoutine(MoveCamera());
        }
    }

    /// <summary>Ends the animation and leaves the thing where it is.</summary>
    public void StopAnimation(bool callCompleteDelegate)
    {
        // Does nothing before the start or after the end, so the callback can't come twice.
        if (_isStarted && !_isStopped)
        {
            End(callCompleteDelegate);
        }
    }

    /// <summary>Only an animation that was made with a pause in mind can be paused.</summary>
    public void Pause(bool paused) => _isPaused = paused && _canPause;

    protected override void OnCreated() => SceneObject.GetOrAddComponent<InterpolationAnimationPauseHandler>();

    /// <summary>
    /// Reached also when the carrier is destroyed without End; the callback is then dropped without
    /// being called.
    /// </summary>
    protected override void OnDestroyed() => Forget();

    private static InterpolationAnimation Create(
        SceneObject animated, Vector3 position, Vector3 angles, float duration,
        InterpolationEaseInOutType easeType, Action<SceneObject> onCompleted, bool canPause)
    {
        var carrier = new SceneObject(animated.Name + "_interpolation");
        // As a child the carrier goes when the animated thing is destroyed, and the routine
        // doesn't outlive its target.
        carrier.Transform.SetParent(animated.Transform);
        var animation = carrier.AddComponent<InterpolationAnimation>();
        (animation.NewPosition, animation.NewAngle, animation.Duration) = (position, angles, duration);
        (animation.EaseInOutType, animation.InterpolationCompleted, animation._canPause) = (easeType, onCompleted, canPause);
        return animation;
    }

    private IEnumerator MoveObject()
    {
        // The start values are read one frame after StartAnimation, so changes made to the thing
        // until then still count.
        yield return null;
        var transform = _animatedObj.Transform;
        // Read in the same space in which Put writes, or the first step would jump. For an
        // anchored part, x and y come from the anchors and the depth from the local position.
        var oldPosition = IsAnchored && transform is RectTransform anchored
            ? new Vector3(anchored.AnchoredPosition.X, anchored.AnchoredPosition.Y, transform.LocalPosition.Z)
            : IsLocal ? transform.LocalPosition : transform.Position;
        // Shifted by a full turn where needed, so that the blend takes the short way to NewAngle.
        var oldAngles = GetUniversalAngles(IsLocal || IsAnchored ? transform.LocalEuler : transform.Euler, NewAngle);
        var oldScale = transform.LocalScale;
        var (passed, ratio) = (0f, 0f);
        while (true)
        {
            // A pause skips the whole step, including the check for the end. No time is added
            // meanwhile, so the movement goes on without a jump.
            if (!_isPaused)
            {
                // The last step is shown for a frame before the end is noticed here. If start and
                // target are already equal, the animation ends at once, whatever its Duration.
                if (ratio >= 1 || Duration <= 0 || (oldPosition == NewPosition && oldAngles == NewAngle && oldScale == NewLocalScale))
                {
                    // Sets the exact target, free of rounding left by the blend.
                    Put(transform, NewPosition, NewAngle);
                    End(true);
                    yield break;
                }
                passed += _isUsingUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;
                ratio = GetInterpolationRatio(0, Duration, passed, EaseInOutType);
                Put(transform, GetInterpolationVector3(oldPosition, NewPosition, ratio), GetInterpolationVector3(oldAngles, NewAngle, ratio));
                transform.LocalScale = GetInterpolationVector3(oldScale, NewLocalScale, ratio);
            }
            yield return null;
        }
    }

    private IEnumerator MoveCamera()
    {
        yield return null;
        var camera = _animatedCamera;
        var transform = camera.Transform;
        var oldPosition = IsLocal ? transform.LocalPosition : transform.Position;
        var oldAngles = GetUniversalAngles(IsLocal ? transform.LocalEuler : transform.Euler, NewAngle);
        // Both sizes are blended towards NewCameraSize, so the routine needn't ask which of the
        // two the camera is using.
        var (oldSize, oldView) = (camera.OrthographicSize, camera.FieldOfView);
        var (passed, ratio) = (0f, 0f);
        // Checked during a pause too: unlike in MoveObject, a pause set after the last step
        // doesn't hold back the end.
        while (ratio < 1 && Duration > 0
            && (oldPosition != NewPosition || oldAngles != NewAngle || oldSize != NewCameraSize || oldView != NewCameraSize))
        {
            if (!_isPaused)
            {
                // Cameras follow the scaled clock only, so they slow down and stop with it.
                passed += Clock.Delta;
                ratio = GetInterpolationRatio(0, Duration, passed, EaseInOutType);
                Put(transform, GetInterpolationVector3(oldPosition, NewPosition, ratio), GetInterpolationVector3(oldAngles, NewAngle, ratio));
                camera.OrthographicSize = Maths.Lerp(oldSize, NewCameraSize, ratio);
                camera.FieldOfView = Maths.Lerp(oldView, NewCameraSize, ratio);
            }
            yield return null;
        }
        Put(transform, NewPosition, NewAngle);
        camera.OrthographicSize = camera.FieldOfView = NewCameraSize;
        End(true);
    }

    private void Put(Transform transform, Vector3 position, Vector3 angles)
    {
        if (IsAnchored && transform is RectTransform anchored)
        {
            // Takes over the depth only; x and y are set through the anchored position next.
            anchored.LocalPosition = new Vector3(anchored.LocalPosition.X, anchored.LocalPosition.Y, position.Z);
            (anchored.AnchoredPosition, anchored.LocalEuler) = (new Vector2(position.X, position.Y), angles);
        }
        else if (IsLocal)
        {
            (transform.LocalPosition, transform.LocalEuler) = (position, angles);
        }
        else
        {
            (transform.Position, transform.Euler) = (position, angles);
        }
    }

    private void End(bool callsBack)
    {
        // Set before the callback, so that a call of StopAnimation from there does nothing.
        _isStopped = true;
        // Taken out first, because Forget clears these fields.
        var (callback, animated) = (InterpolationCompleted, Alive(_animatedCamera) ? _animatedCamera.SceneObject : _animatedObj);
        Forget();
        Destroy(SceneObject);
        // Called last, when this animation has let go of everything, so the callback can start the
        // next one on the same thing.
        if (callsBack)
        {
            callback?.Invoke(animated);
        }
    }

    /// <summary>
    /// Runs in End and once more when the carrier is destroyed; the second time there is nothing
    /// left to clear.
    /// </summary>
    private void Forget()
    {
        StopAllRoutines();
        (InterpolationCompleted, _animatedObj, _animatedCamera) = (null, null, null);
    }
}
