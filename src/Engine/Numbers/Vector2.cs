/*
 * Pairs two floats with the arithmetic of a plane, working on each component by itself. Lengths,
 * directions and distances come from LengthSquared, and the limits for "no direction" and "same
 * place" are those of Vector3, so both types judge alike. Angles are also left to Vector3, through
 * the implicit conversion that sets Z to 0. There are two kinds of equality: == allows a small
 * distance, while Equals and GetHashCode take the exact numbers.
 */
using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>A point or direction on a plane. Screen points are pixels from the bottom left.</summary>
[Serializable]
public struct Vector2 : IEquatable<Vector2>
{
    public float X;
    public float Y;

    public Vector2(float x, float y)
    {
        X = x;
        Y = y;
    }

    public static Vector2 Zero => default;
    public static Vector2 One => new(1, 1);
    public static Vector2 Up => new(0, 1);
    public static Vector2 Down => new(0, -1);
    public static Vector2 Left => new(-1, 0);
    public static Vector2 Right => new(1, 0);

    public float this[int index]
    {
        readonly get => index switch { 0 => X, 1 => Y, _ => throw new IndexOutOfRangeException() };
        set
        {
            switch (index)
            {
                case 0: X = value; break;
                case 1: Y = value; break;
                default: throw new IndexOutOfRangeException();
            }
        }
    }

    public readonly float Length => MathF.Sqrt(LengthSquared);
    public readonly float LengthSquared => X * X + Y * Y;

    /// <summary>The direction at length 1; zero when the length is at most 1e-5.</summary>
    public readonly Vector2 Normalized
    {
        get
        {
            var length = Length;
            // Avoids dividing by zero or by a length that is mostly rounding error. (3, 4) has
            // length 5 and gives (0.6, 0.8). A NaN length fails the comparison too and gives zero.
            return length > Vector3.ShortestDirection ? this / length : Zero;
        }
    }

    public static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Length;
    /// <summary>
    /// Takes the components separately, so the result can be neither of the two points: (1, 5) and
    /// (3, 2) give (1, 2).
    /// </summary>
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
    public static Vector2 Scale(Vector2 a, Vector2 b) => new(a.X * b.X, a.Y * b.Y);
    public static Vector2 Lerp(Vector2 a, Vector2 b, float ratio) => LerpUnclamped(a, b, Maths.Clamp01(ratio));
    /// <summary>
    /// A ratio outside 0 to 1 runs past the ends: 2 gives the point as far beyond b as b is from a.
    /// </summary>
    public static Vector2 LerpUnclamped(Vector2 a, Vector2 b, float ratio) => a + (b - a) * ratio;

    /// <summary>The angle between two directions, 0 to 180 degrees.</summary>
    public static float Angle(Vector2 from, Vector2 to) => Vector3.Angle(from, to);

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.X - b.X, a.Y - b.Y);
    public static Vector2 operator -(Vector2 a) => new(-a.X, -a.Y);
    public static Vector2 operator *(Vector2 a, float by) => new(a.X * by, a.Y * by);
    public static Vector2 operator *(float by, Vector2 a) => a * by;
    public static Vector2 operator /(Vector2 a, float by) => new(a.X / by, a.Y / by);

    /// <summary>Near enough to be the same place: the squared distance is below 1e-10.</summary>
    public static bool operator ==(Vector2 a, Vector2 b) => (a - b).LengthSquared < Vector3.SamePlace;
    /// <summary>
    /// With a NaN in either vector == is false, so this is true even for a vector and itself.
    /// </summary>
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    public static implicit operator Vector3(Vector2 v) => new(v.X, v.Y, 0);
    /// <summary>
    /// Z is dropped without a cast in the calling code, so a trip through Vector2 flattens a place
    /// in space.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.X, v.Y);

    /// <summary>Exactly the same numbers, as tables need it. For "the same place" use ==.</summary>
    public readonly bool Equals(Vector2 other) => X.Equals(other.X) && Y.Equals(other.Y);
    public override readonly bool Equals(object? obj) => obj is Vector2 other && Equals(other);
    /// <summary>
    /// Must go with Equals, not with ==: two vectors that == calls the same place can have
    /// different hashes and be separate keys in a table.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(X, Y);
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({X:0.##}, {Y:0.##})");
}
