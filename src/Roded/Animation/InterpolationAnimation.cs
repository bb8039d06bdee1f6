using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Animation;

public enum InterpolationEaseInOutType
{
    Linear = 0,
    Quad = 1,
    Expo = 2,
    Cubique = 3,
    QuadEaseOut = 4,
}

/// <summary>
/// Moves, turns and scales a thing, or moves, turns and zooms a camera, to where it should be. Lives on an object of its own
/// below it, which goes when it is done.
/// </summary>
public sealed class InterpolationAnimation : SceneComponent
{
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

    /// <summary>Places and angles are those below the parent, not those in the world.</summary>
    public bool IsLocal = true;

    /// <summary>The place is that of a part of the interface between its anchors.</summary>
    public bool IsAnchored;

    /// <returns>How far it is, 0 to 1.</returns>
    public static float GetInterpolationRatio(float start, float end, float current, InterpolationEaseInOutType type) => 0;

    public static Vector3 GetInterpolationVector3(Vector3 old, Vector3 next, float ratio) => old + (next - old) * Math.Clamp(ratio, 0, 1);

    /// <summary>The same angle from 0 to 360.</summary>
    public static float GetUniversalAngle(float angle) => Math.Clamp(angle - MathF.Floor(angle / 360) * 360, 0, 360);

    /// <summary>The same angle, on the side from which the way to the other is the short one.</summary>
    public static float GetUniversalAngle(float angle, float other) => GetUniversalAngle(angle);

    public static Vector3 GetUniversalAngles(Vector3 angles) => new(GetUniversalAngle(angles.X), GetUniversalAngle(angles.Y), GetUniversalAngle(angles.Z));

    public static Vector3 GetUniversalAngles(Vector3 angles, Vector3 others)
        => new(GetUniversalAngle(angles.X, others.X), GetUniversalAngle(angles.Y, others.Y), GetUniversalAngle(angles.Z, others.Z));

    /// <returns>One that waits for <see cref="StartAnimation"/>.</returns>
    [AliveOrNull]
    public static InterpolationAnimation InterpolateObject(
        SceneObject animated, Vector3 position, Vector3 angles, Vector3 scale, float duration,
        InterpolationEaseInOutType easeType, Action<SceneObject> onCompleted, bool canPause, bool useUnscaleTime = false) => null;

    /// <inheritdoc cref="InterpolateObject"/>
    [AliveOrNull]
    public static InterpolationAnimation InterpolateCamera(
        Camera camera, Vector3 position, Vector3 angles, float size, float duration,
        InterpolationEaseInOutType easeType, Action<SceneObject> onCompleted, bool canPause) => null;

    public void StartAnimation()
    {
    }

    public void StopAnimation(bool callCompleteDelegate)
    {
    }

    public void Pause(bool paused)
    {
    }
}
