using System;

namespace Engine.Numbers;

/// <summary>The small sums that games need all the time and .NET lacks.</summary>
public static class Maths
{
    public const float RadiansPerDegree = MathF.PI / 180;
    public const float DegreesPerRadian = 180 / MathF.PI;

    public static float Clamp01(float value) => Math.Clamp(value, 0f, 1f);
    public static float Lerp(float a, float b, float ratio) => a + (b - a) * Clamp01(ratio);
    public static float LerpUnclamped(float a, float b, float ratio) => a + (b - a) * ratio;

    /// <summary>Where between a and b the value lies, 0 to 1; 0 when a and b are the same.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Clamp01((value - a) / (b - a));

    /// <summary>The rest after whole rounds, never negative: -10 repeated over 360 is 350.</summary>
    public static float Repeat(float value, float length)
    {
        var rest = value - MathF.Floor(value / length) * length;
        return rest >= length ? 0 : rest;
    }

    /// <summary>Runs up to the length and back again.</summary>
    public static float PingPong(float value, float length) => length - MathF.Abs(Repeat(value, length * 2) - length);

    /// <summary>The shortest way from one angle to another, -180 to 180 degrees.</summary>
    public static float DeltaAngle(float from, float to)
    {
        var delta = Repeat(to - from, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    public static float MoveTowards(float current, float target, float furthest)
        => MathF.Abs(target - current) <= furthest ? target : current + MathF.Sign(target - current) * furthest;

    public static float SmoothStep(float a, float b, float ratio)
    {
        ratio = Clamp01(ratio);
        return a + (b - a) * (ratio * ratio * (3 - 2 * ratio));
    }

    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float fastest, float delta)
    {
        var speed = new Vector3(velocity, 0);
        var result = Vector3.SmoothDamp(new Vector3(current, 0), new Vector3(target, 0), ref speed, smoothTime, fastest, delta);
        velocity = speed.X;
        return result.X;
    }

    /// <summary>Whether two numbers are equal except for rounding.</summary>
    public static bool Approximately(float a, float b)
        => MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
}
