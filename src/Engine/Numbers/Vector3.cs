using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>A place, direction or size in the world: x right, y up, z forward, in metres.</summary>
[Serializable]
public struct Vector3 : IEquatable<Vector3>
{
    /// <summary>Directions up to this length count as none.</summary>
    public const float ShortestDirection = 1e-5f;

    /// <summary>Points whose squared distance is below this are the same place.</summary>
    public const float SamePlace = 1e-10f;

    public float X;
    public float Y;
    public float Z;

    public Vector3(float x, float y, float z = 0)
    {
        X = x;
        Y = y;
        Z = z;
    }

    public static Vector3 Zero => default;
    public static Vector3 One => new(1, 1, 1);
    public static Vector3 Up => new(0, 1, 0);
    public static Vector3 Down => new(0, -1, 0);
    public static Vector3 Left => new(-1, 0, 0);
    public static Vector3 Right => new(1, 0, 0);
    public static Vector3 Forward => new(0, 0, 1);
    public static Vector3 Back => new(0, 0, -1);

    /// <summary>Stands for "no point": no place equals it, not even itself. Ask <see cref="IsNoPoint"/>.</summary>
    public static Vector3 NoPoint => new(float.NaN, float.NaN, float.NaN);

    public readonly bool IsNoPoint => float.IsNaN(X) && float.IsNaN(Y) && float.IsNaN(Z);

    public float this[int index]
    {
        readonly get => index switch { 0 => X, 1 => Y, 2 => Z, _ => throw new IndexOutOfRangeException() };
        set
        {
            switch (index)
            {
                case 0: X = value; break;
                case 1: Y = value; break;
                case 2: Z = value; break;
                default: throw new IndexOutOfRangeException();
            }
        }
    }

    public readonly float Length => MathF.Sqrt(LengthSquared);
    public readonly float LengthSquared => X * X + Y * Y + Z * Z;

    /// <summary>The direction at length 1; zero when the length is at most 1e-5.</summary>
    public readonly Vector3 Normalized
    {
        get
        {
            var length = Length;
            return length > ShortestDirection ? this / length : Zero;
        }
    }

    public static float Dot(Vector3 a, Vector3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    /// <summary>Up x Forward is Right, as everywhere in a left-handed world.</summary>
    public static Vector3 Cross(Vector3 a, Vector3 b)
        => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length;
    public static float DistanceSquared(Vector3 a, Vector3 b) => (a - b).LengthSquared;
    public static Vector3 Min(Vector3 a, Vector3 b) => new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Min(a.Z, b.Z));
    public static Vector3 Max(Vector3 a, Vector3 b) => new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y), MathF.Max(a.Z, b.Z));
    public static Vector3 Scale(Vector3 a, Vector3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);
    public static Vector3 Lerp(Vector3 a, Vector3 b, float ratio) => LerpUnclamped(a, b, Maths.Clamp01(ratio));
    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float ratio) => a + (b - a) * ratio;

    /// <summary>Turns from one direction to the other and blends the lengths.</summary>
    public static Vector3 Slerp(Vector3 a, Vector3 b, float ratio)
    {
        ratio = Maths.Clamp01(ratio);
        float lengthA = a.Length, lengthB = b.Length;
        if (lengthA <= ShortestDirection || lengthB <= ShortestDirection)
        {
            return LerpUnclamped(a, b, ratio);
        }
        var turn = Quaternion.Slerp(Quaternion.Identity, Quaternion.FromTo(a, b), ratio);
        return turn * (a / lengthA) * Maths.LerpUnclamped(lengthA, lengthB, ratio);
    }

    /// <summary>The angle between two directions, 0 to 180 degrees.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        var lengths = MathF.Sqrt(from.LengthSquared * to.LengthSquared);
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Dot(from, to) / lengths, -1, 1)) * Maths.DegreesPerRadian;
    }

    /// <summary>The same with a sign: positive when the turn around the axis runs clockwise seen along it.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
        => Angle(from, to) * (Dot(axis, Cross(from, to)) < 0 ? -1 : 1);

    public static Vector3 ClampLength(Vector3 vector, float longest)
        => vector.LengthSquared > longest * longest ? vector.Normalized * longest : vector;

    /// <summary>A step towards the target that never passes it; a negative step leads away.</summary>
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float furthest)
    {
        var way = target - current;
        var length = way.Length;
        return length == 0 || (furthest >= 0 && length <= furthest) ? target : current + way / length * furthest;
    }

    /// <summary>Follows a target like a critically damped spring; <paramref name="velocity"/> is kept by the caller.</summary>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime,
        float fastest, float delta)
    {
        smoothTime = MathF.Max(0.0001f, smoothTime);
        var strength = 2 / smoothTime;
        var x = strength * delta;
        var fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        // The spring never feels more of the way than it may cover at its fastest.
        var way = ClampLength(current - target, fastest * smoothTime);
        var pull = (velocity + way * strength) * delta;
        var result = current - way + (way + pull) * fade;
        velocity = (velocity - pull * strength) * fade;
        if (Dot(target - current, result - target) > 0)
        {
            velocity = Zero;
            return target;
        }
        return result;
    }

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Vector3 operator -(Vector3 a) => new(-a.X, -a.Y, -a.Z);
    public static Vector3 operator *(Vector3 a, float by) => new(a.X * by, a.Y * by, a.Z * by);
    public static Vector3 operator *(float by, Vector3 a) => a * by;
    public static Vector3 operator /(Vector3 a, float by) => new(a.X / by, a.Y / by, a.Z / by);

    /// <summary>Near enough to be the same place: the squared distance is below 1e-10.</summary>
    public static bool operator ==(Vector3 a, Vector3 b) => (a - b).LengthSquared < SamePlace;
    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    public static implicit operator System.Numerics.Vector3(Vector3 v) => new(v.X, v.Y, v.Z);
    public static implicit operator Vector3(System.Numerics.Vector3 v) => new(v.X, v.Y, v.Z);

    /// <summary>Exactly the same numbers, as tables need it. For "the same place" use ==.</summary>
    public readonly bool Equals(Vector3 other) => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z);
    public override readonly bool Equals(object? obj) => obj is Vector3 other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z);

    public override readonly string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"({X:0.##}, {Y:0.##}, {Z:0.##})");
}
