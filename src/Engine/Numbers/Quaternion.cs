/*
 * Stores rotations as four numbers and builds them from angles, an axis, directions or three axes.
 * Products read from right to left, for turns as for vectors, and FromEuler and the Euler getter
 * must keep to the same order of axes. Most of the arithmetic expects length 1, so the builders
 * that could drift from it end in Normalized. A rotation and its negative are the same turn, which
 * is why the comparing and blending methods look at the sign or size of Dot.
 */
using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>A turn in space. Angles are degrees; a positive turn around an axis runs clockwise seen along it.</summary>
[Serializable]
public struct Quaternion : IEquatable<Quaternion>
{
    /// <summary>
    /// X, Y and Z hold the axis times the sine of half the angle, W the cosine. The default value
    /// is all zeros, which is not Identity and not even == to itself.
    /// </summary>
    public float X;
    public float Y;
    public float Z;
    public float W;

    public Quaternion(float x, float y, float z, float w)
    {
        X = x;
        Y = y;
        Z = z;
        W = w;
    }

    public static Quaternion Identity => new(0, 0, 0, 1);

    /// <summary>
    /// Flipping the axis undoes the turn only at length 1; nothing here divides by the length.
    /// </summary>
    public readonly Quaternion Inverse => new(-X, -Y, -Z, W);

    public readonly Quaternion Normalized
    {
        get
        {
            var length = MathF.Sqrt(Dot(this, this));
            // Too short to have a direction, such as the default value, so it becomes no turn
            // instead of dividing by 0.
            return length < 1e-12f ? Identity : new Quaternion(X / length, Y / length, Z / length, W / length);
        }
    }

    /// <summary>Turns around z, then x, then y; each reads back as 0 to 360.</summary>
    public Vector3 Euler
    {
        readonly get
        {
            // The matrix entries of the turn that hold the three angles apart.
            var sinX = Math.Clamp(2 * (W * X - Y * Z), -1, 1);
            float x, y, z;
            // Within about 0.08 degrees of straight up or down both arguments of the usual Atan2
            // calls approach 0 and their angles turn to noise. FromEuler(90, 50, 20) reads back as
            // (90, 30, 0), the same turn.
            if (MathF.Abs(sinX) > 0.999999f)
            {
                // Looking straight up or down: y and z turn around the same line, so all of it goes to y.
                x = MathF.CopySign(90, sinX);
                y = MathF.Atan2(-2 * (X * Z - W * Y), 1 - 2 * (Y * Y + Z * Z)) * Maths.DegreesPerRadian;
                z = 0;
            }
            else
            {
                x = MathF.Asin(sinX) * Maths.DegreesPerRadian;
                y = MathF.Atan2(2 * (X * Z + W * Y), 1 - 2 * (X * X + Y * Y)) * Maths.DegreesPerRadian;
                z = MathF.Atan2(2 * (X * Y + W * Z), 1 - 2 * (X * X + Z * Z)) * Maths.DegreesPerRadian;
            }
            // Asin gives -90 to 90, so x reads back as 0 to 90 or 270 to 360. The turn is kept but
            // not the numbers: (100, 0, 0) comes back as (80, 180, 180).
            return new Vector3(Maths.Repeat(x, 360), Maths.Repeat(y, 360), Maths.Repeat(z, 360));
        }
        set => this = FromEuler(value);
    }

    public static Quaternion FromEuler(Vector3 degrees)
        => AngleAxis(degrees.Y, Vector3.Up) * AngleAxis(degrees.X, Vector3.Right) * AngleAxis(degrees.Z, Vector3.Forward);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = axis.Normalized;
        // Half the angle, because rotating a vector applies the quaternion on both sides: 90
        // degrees around up gives Y and W of about 0.707.
        var (sin, cos) = MathF.SinCos(degrees * 0.5f * Maths.RadiansPerDegree);
        return new Quaternion(axis.X * sin, axis.Y * sin, axis.Z * sin, cos);
    }

    /// <summary>The turn that looks along a direction; no direction gives no turn.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = forward.Normalized;
        if (z.LengthSquared == 0)
        {
            return Identity;
        }
        var x = Vector3.Cross(up, z).Normalized;
        // With up along the view there is no sideways direction to be had, so the roll is left to
        // the shortest turn from forward.
        if (x.LengthSquared == 0)
        {
            return FromTo(Vector3.Forward, z);
        }
        // The given up may lean; crossing again yields one at right angles to the other two, as
        // FromAxes needs.
        return FromAxes(x, Vector3.Cross(z, x), z);
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.Up);

    /// <summary>The shortest turn that brings one direction onto the other.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = from.Normalized;
        to = to.Normalized;
        if (from.LengthSquared == 0 || to.LengthSquared == 0)
        {
            return Identity;
        }
        var dot = Vector3.Dot(from, to);
        // Opposite directions have a cross product near 0 and no single shortest turn, so any axis
        // at right angles will do. Right serves to find one unless from lies along it, then Up
        // does.
        if (dot < -0.999999f)
        {
            var side = Vector3.Cross(Vector3.Right, from);
            return AngleAxis(180, side.LengthSquared > 1e-6f ? side : Vector3.Cross(Vector3.Up, from));
        }
        var axis = Vector3.Cross(from, to);
        // With angle t these are sin t along the axis and 1 + cos t, in the same proportion as
        // sine and cosine of t / 2, so normalizing halves the angle without trigonometry.
        return new Quaternion(axis.X, axis.Y, axis.Z, 1 + dot).Normalized;
    }

    /// <summary>The turn whose right, up and forward are these unit directions.</summary>
    public static Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward)
    {
        // The trace is 4 * W * W - 1. Each branch takes the root for a component that is large
        // enough and divides by four times it, which keeps the divisor away from 0.
        var trace = right.X + up.Y + forward.Z;
        if (trace > 0)
        {
            var s = MathF.Sqrt(trace + 1) * 2;
            return new Quaternion((up.Z - forward.Y) / s, (forward.X - right.Z) / s, (right.Y - up.X) / s, s / 4).Normalized;
        }
        if (right.X > up.Y && right.X > forward.Z)
        {
            var s = MathF.Sqrt(1 + right.X - up.Y - forward.Z) * 2;
            return new Quaternion(s / 4, (right.Y + up.X) / s, (forward.X + right.Z) / s, (up.Z - forward.Y) / s).Normalized;
        }
        // Half a turn around up has right.X = -1, up.Y = 1 and forward.Z = -1: s is 4 and the
        // result (0, 1, 0, 0).
        if (up.Y > forward.Z)
        {
            var s = MathF.Sqrt(1 + up.Y - right.X - forward.Z) * 2;
            return new Quaternion((right.Y + up.X) / s, s / 4, (up.Z + forward.Y) / s, (forward.X - right.Z) / s).Normalized;
        }
        var t = MathF.Sqrt(1 + forward.Z - right.X - up.Y) * 2;
        return new Quaternion((forward.X + right.Z) / t, (up.Z + forward.Y) / t, t / 4, (right.Y - up.X) / t).Normalized;
    }

    public static float Dot(Quaternion a, Quaternion b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;

    /// <summary>How far apart two turns are, 0 to 180 degrees.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        // Abs treats a negated quaternion as the same turn; Min keeps rounding above 1 from making
        // Acos return NaN.
        var dot = MathF.Min(MathF.Abs(Dot(a, b)), 1);
        // Turns less than about 0.16 degrees apart count as the same, the limit that == uses too.
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * Maths.DegreesPerRadian;
    }

    /// <summary>Takes the shortest way from one turn to the other.</summary>
    public static Quaternion Slerp(Quaternion a, Quaternion b, float ratio) => SlerpUnclamped(a, b, Maths.Clamp01(ratio));

    public static Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float ratio)
    {
        var dot = Dot(a, b);
        // A negative dot means the long way round; negating b's weight gives the same turn by the
        // short way.
        var sign = dot < 0 ? -1f : 1f;
        dot = MathF.Abs(dot);
        float weightA = 1 - ratio, weightB = ratio;
        // Nearly equal turns, under about 4 degrees apart, are blended plainly, since sin would
        // approach 0 as a divisor. This also keeps a dot rounded above 1 away from Acos.
        if (dot < 0.9995f)
        {
            var angle = MathF.Acos(dot);
            var sin = MathF.Sin(angle);
            weightA = MathF.Sin(weightA * angle) / sin;
            weightB = MathF.Sin(weightB * angle) / sin;
        }
        weightB *= sign;
        return new Quaternion(a.X * weightA + b.X * weightB, a.Y * weightA + b.Y * weightB,
            a.Z * weightA + b.Z * weightB, a.W * weightA + b.W * weightB).Normalized;
    }

    /// <summary>
    /// Cheaper than Slerp but uneven in speed: between turns 120 degrees apart, a ratio of 0.25
    /// gives about 28 degrees, not 30. The ends are the same.
    /// </summary>
    public static Quaternion Lerp(Quaternion a, Quaternion b, float ratio)
    {
        ratio = Maths.Clamp01(ratio);
        var sign = Dot(a, b) < 0 ? -1f : 1f;
        float weightA = 1 - ratio, weightB = ratio * sign;
        return new Quaternion(a.X * weightA + b.X * weightB, a.Y * weightA + b.Y * weightB,
            a.Z * weightA + b.Z * weightB, a.W * weightA + b.W * weightB).Normalized;
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float furthestDegrees)
    {
        var angle = Angle(from, to);
        // Angle 0 returns the target itself and avoids dividing by 0. Min stops at the target: 30
        // of 90 degrees is a ratio of 1/3. A negative limit turns away from it.
        return angle == 0 ? to : SlerpUnclamped(from, to, MathF.Min(1, furthestDegrees / angle));
    }

    /// <summary>First the right turn, then the left one.</summary>
    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y,
        a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
        a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X,
        a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z);

    /// <summary>
    /// Rotates with two cross products and no matrix, which holds only at length 1. Forward turned
    /// 90 degrees around up: t * W adds (1, 0, 0), the last product (0, 0, -1), leaving right.
    /// </summary>
    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        var axis = new Vector3(q.X, q.Y, q.Z);
        var t = Vector3.Cross(axis, v) * 2;
        return v + t * q.W + Vector3.Cross(axis, t);
    }

    /// <summary>A quaternion and its negative are equal, as they are the same rotation.</summary>
    public static bool operator ==(Quaternion a, Quaternion b) => MathF.Abs(Dot(a, b)) > 0.999999f;
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    /// <summary>
    /// Compares the parts exactly, to agree with GetHashCode, so a quaternion and its negative
    /// differ here although == calls them equal.
    /// </summary>
    public readonly bool Equals(Quaternion other)
        => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z) && W.Equals(other.W);
    public override readonly bool Equals(object? obj) => obj is Quaternion other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z, W);

    public override readonly string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"({X:0.###}, {Y:0.###}, {Z:0.###}, {W:0.###})");
}
