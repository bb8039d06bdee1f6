using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>
/// Tweens that move, turn and size objects, also those that are switched off. Names with "Local" keep to the parent's space.
/// </summary>
public static class TransformTweens
{
    public static Tween<Vector3> TweenPosition(this Transform moved, Vector3 end, float seconds)
        => new ValueTween<Vector3, Vector3Kind>(moved, () => moved.Position, value => moved.Position = value, () => end, seconds);

    public static Tween<Vector3> TweenLocalPosition(this Transform moved, Vector3 end, float seconds)
        => new ValueTween<Vector3, Vector3Kind>(moved, () => moved.LocalPosition, value => moved.LocalPosition = value, () => end, seconds);

    /// <param name="axis">0 for x, 1 for y, 2 for z; the other axes aren't changed.</param>
    public static Tween<float> TweenPositionAxis(this Transform moved, int axis, float end, float seconds)
        => new ValueTween<float, FloatKind>(moved, () => moved.Position[axis], value => moved.Position = With(moved.Position, axis, value), () => end, seconds);

    /// <inheritdoc cref="TweenPositionAxis"/>
    public static Tween<float> TweenLocalPositionAxis(this Transform moved, int axis, float end, float seconds)
        => new ValueTween<float, FloatKind>(moved, () => moved.LocalPosition[axis], value => moved.LocalPosition = With(moved.LocalPosition, axis, value), () => end, seconds);

    public static Tween<Vector3> TweenScale(this Transform moved, Vector3 end, float seconds)
        => new ValueTween<Vector3, Vector3Kind>(moved, () => moved.LocalScale, value => moved.LocalScale = value, () => end, seconds);

    public static Tween<Vector3> TweenScale(this Transform moved, float end, float seconds) => moved.TweenScale(Vector3.One * end, seconds);

    /// <summary>To angles in degrees. A relative turn goes through all of them: 360 is once round.</summary>
    public static Tween<Vector3> TweenRotation(this Transform moved, Vector3 degrees, float seconds, TurnWay way = TurnWay.Shortest)
        => new TurnTween(moved, () => moved.Rotation, value => moved.Rotation = value, degrees, seconds, way);

    /// <inheritdoc cref="TweenRotation(Transform, Vector3, float, TurnWay)"/>
    public static Tween<Vector3> TweenLocalRotation(this Transform moved, Vector3 degrees, float seconds, TurnWay way = TurnWay.Shortest)
        => new TurnTween(moved, () => moved.LocalRotation, value => moved.LocalRotation = value, degrees, seconds, way);

    public static Tween<Quaternion> TweenRotation(this Transform moved, Quaternion end, float seconds)
        => new ValueTween<Quaternion, TurnKind>(moved, () => moved.Rotation, value => moved.Rotation = value, () => end, seconds);

    public static Tween<Quaternion> TweenLocalRotation(this Transform moved, Quaternion end, float seconds)
        => new ValueTween<Quaternion, TurnKind>(moved, () => moved.LocalRotation, value => moved.LocalRotation = value, () => end, seconds);

    /// <summary>Through all points along a round curve, at an even pace.</summary>
    /// <param name="facesWay">Looks where it goes.</param>
    public static Tween TweenPath(this Transform moved, IReadOnlyList<Vector3> points, float seconds, bool isLocal = false, bool facesWay = false)
        => new PathTween(moved, points, seconds, isLocal, facesWay);

    /// <summary>Trembles about its local place and ends there.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="randomness">How far a swing may miss the way straight back, in degrees.</param>
    public static Tween ShakePosition(this Transform moved, float seconds, Vector3 strength, int vibrato = 10, float randomness = 90, bool fades = true)
        => SwingPosition(moved, SwingTween.Shake(strength, seconds, vibrato, randomness, fades), seconds);

    /// <inheritdoc cref="ShakePosition"/>
    /// <param name="strength">In degrees.</param>
    public static Tween ShakeRotation(this Transform moved, float seconds, Vector3 strength, int vibrato = 10, float randomness = 90, bool fades = true)
        => SwingRotation(moved, SwingTween.Shake(strength, seconds, vibrato, randomness, fades), seconds);

    /// <inheritdoc cref="ShakePosition"/>
    public static Tween ShakeScale(this Transform moved, float seconds, Vector3 strength, int vibrato = 10, float randomness = 90, bool fades = true)
        => SwingScale(moved, SwingTween.Shake(strength, seconds, vibrato, randomness, fades), seconds);

    /// <summary>Knocks it out of its place, to which it springs back.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="elasticity">How far it comes out on the other side: 0 not at all, 1 as far.</param>
    /// <param name="isLocal">The punch is in the parent's space, or else in the world.</param>
    public static Tween PunchPosition(this Transform moved, Vector3 punch, float seconds, int vibrato = 10, float elasticity = 1, bool isLocal = true)
        => SwingPosition(moved, SwingTween.Punch(punch, seconds, vibrato, elasticity), seconds, isLocal);

    /// <inheritdoc cref="PunchPosition"/>
    public static Tween PunchScale(this Transform moved, Vector3 punch, float seconds, int vibrato = 10, float elasticity = 1)
        => SwingScale(moved, SwingTween.Punch(punch, seconds, vibrato, elasticity), seconds);

    private static SwingTween SwingPosition(Transform moved, Vector3[] turningPoints, float seconds, bool isLocal = true) => new(moved, () =>
    {
        var rest = isLocal ? moved.LocalPosition : moved.Position;
        return isLocal ? offset => moved.LocalPosition = rest + offset : offset => moved.Position = rest + offset;
    }, turningPoints, seconds);

    private static SwingTween SwingRotation(Transform moved, Vector3[] turningPoints, float seconds) => new(moved, () =>
    {
        var rest = moved.LocalRotation;
        return offset => moved.LocalRotation = rest * Quaternion.FromEuler(offset);
    }, turningPoints, seconds);

    private static SwingTween SwingScale(Transform moved, Vector3[] turningPoints, float seconds) => new(moved, () =>
    {
        var rest = moved.LocalScale;
        return offset => moved.LocalScale = rest + offset;
    }, turningPoints, seconds);

    private static Vector3 With(Vector3 vector, int axis, float value)
    {
        vector[axis] = value;
        return vector;
    }
}
