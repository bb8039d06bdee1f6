using System;
using Engine.Numbers;

namespace Engine.Motion;

/// <summary>A value on its way.</summary>
public abstract class Tween<T> : Tween where T : struct
{
    private protected Tween()
    {
    }

    private protected T? GivenStart { get; private set; }

    /// <summary>Begins here, instead of where it finds the value when it starts.</summary>
    public Tween<T> From(T value)
    {
        GivenStart = value;
        return this;
    }
}

/// <summary>The calculations for one type of value.</summary>
internal interface IValueKind<T>
{
    static abstract T Add(T a, T b);

    /// <summary>The ratio may be below 0 and above 1.</summary>
    static abstract T Mix(T a, T b, float ratio);

    static abstract float Distance(T a, T b);
}

internal sealed class ValueTween<T, TKind> : Tween<T>
    where T : struct
    where TKind : IValueKind<T>
{
    private readonly Func<T> _get;
    private readonly Action<T> _set;
    private readonly Func<T> _findEnd;
    private T _start;
    private T _end;

    /// <param name="findEnd">Called when the tween starts.</param>
    public ValueTween(object? target, Func<T> get, Action<T> set, Func<T> findEnd, float seconds)
    {
        (_get, _set, _findEnd) = (get, set, findEnd);
        Target = target;
        Length = Math.Max(0, seconds);
    }

    private protected override float FindWay()
    {
        _start = GivenStart ?? _get();
        _end = IsRelative ? TKind.Add(_start, _findEnd()) : _findEnd();
        return TKind.Distance(_start, _end);
    }

    private protected override void Show(bool tells)
    {
        var ratio = EasedRatio + (Loop == TweenLoop.Incremental ? Round : 0);
        _set(ratio == 1 ? _end : ratio == 0 ? _start : TKind.Mix(_start, _end, ratio));
    }
}

internal readonly struct FloatKind : IValueKind<float>
{
    public static float Add(float a, float b) => a + b;
    public static float Mix(float a, float b, float ratio) => Maths.LerpUnclamped(a, b, ratio);
    public static float Distance(float a, float b) => MathF.Abs(b - a);
}

internal readonly struct Vector2Kind : IValueKind<Vector2>
{
    public static Vector2 Add(Vector2 a, Vector2 b) => a + b;
    public static Vector2 Mix(Vector2 a, Vector2 b, float ratio) => Vector2.LerpUnclamped(a, b, ratio);
    public static float Distance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);
}

internal readonly struct Vector3Kind : IValueKind<Vector3>
{
    public static Vector3 Add(Vector3 a, Vector3 b) => a + b;
    public static Vector3 Mix(Vector3 a, Vector3 b, float ratio) => Vector3.LerpUnclamped(a, b, ratio);
    public static float Distance(Vector3 a, Vector3 b) => Vector3.Distance(a, b);
}

internal readonly struct Vector4Kind : IValueKind<Vector4>
{
    public static Vector4 Add(Vector4 a, Vector4 b) => a + b;
    public static Vector4 Mix(Vector4 a, Vector4 b, float ratio) => a + (b - a) * ratio;
    public static float Distance(Vector4 a, Vector4 b) => MathF.Sqrt((b - a).LengthSquared);
}

internal readonly struct ColorKind : IValueKind<Color>
{
    public static Color Add(Color a, Color b) => a + b;
    public static Color Mix(Color a, Color b, float ratio) => a + (b - a) * ratio;
    public static float Distance(Color a, Color b) => Vector4Kind.Distance(a, b);
}

/// <summary>The shortest way from one turn to the other. Its speeds are degrees a second.</summary>
internal readonly struct TurnKind : IValueKind<Quaternion>
{
    public static Quaternion Add(Quaternion a, Quaternion b) => a * b;
    public static Quaternion Mix(Quaternion a, Quaternion b, float ratio) => Quaternion.SlerpUnclamped(a, b, ratio);
    public static float Distance(Quaternion a, Quaternion b) => Quaternion.Angle(a, b);
}
