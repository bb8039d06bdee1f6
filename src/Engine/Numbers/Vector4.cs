/*
 * Carries four floats as one value, with component-wise arithmetic and implicit conversions to and
 * from Vector2, Vector3 and Color. Going up from a shorter vector fills the missing parts with 0,
 * and going down drops the surplus. As with the shorter vectors, == accepts a small distance, with
 * the limit taken from Vector3, while Equals and the hash use the exact numbers.
 */
using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>Four numbers that travel together: shader values, texture coordinates with more than two parts.</summary>
[Serializable]
public struct Vector4 : IEquatable<Vector4>
{
    public float X;
    public float Y;
    public float Z;
    public float W;

    public Vector4(float x, float y, float z = 0, float w = 0)
    {
        X = x;
        Y = y;
        Z = z;
        W = w;
    }

    /// <summary>
    /// The way to give W a value along with a Vector3; the implicit conversion sets it to 0.
    /// </summary>
    public Vector4(Vector3 xyz, float w) : this(xyz.X, xyz.Y, xyz.Z, w)
    {
    }

    public static Vector4 Zero => default;
    public static Vector4 One => new(1, 1, 1, 1);

    public float this[int index]
    {
        readonly get => index switch { 0 => X, 1 => Y, 2 => Z, 3 => W, _ => throw new IndexOutOfRangeException() };
        set
        {
            switch (index)
            {
                case 0: X = value; break;
                case 1: Y = value; break;
                case 2: Z = value; break;
                case 3: W = value; break;
                default: throw new IndexOutOfRangeException();
            }
        }
    }

    public readonly float LengthSquared => X * X + Y * Y + Z * Z + W * W;
    public static float Dot(Vector4 a, Vector4 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
    /// <summary>
    /// The ratio is held to 0 to 1, so the result stays between a and b; from 2 to 6 a ratio of
    /// 0.25 gives 3, and 1.5 gives 6.
    /// </summary>
    public static Vector4 Lerp(Vector4 a, Vector4 b, float ratio) => a + (b - a) * Maths.Clamp01(ratio);

    public static Vector4 operator +(Vector4 a, Vector4 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W);
    public static Vector4 operator -(Vector4 a, Vector4 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z, a.W - b.W);
    public static Vector4 operator *(Vector4 a, float by) => new(a.X * by, a.Y * by, a.Z * by, a.W * by);
    public static Vector4 operator /(Vector4 a, float by) => new(a.X / by, a.Y / by, a.Z / by, a.W / by);
    /// <summary>
    /// The four differences are squared and summed, so a difference in W counts as much as one in
    /// X. A NaN in any part makes this false.
    /// </summary>
    public static bool operator ==(Vector4 a, Vector4 b) => (a - b).LengthSquared < Vector3.SamePlace;
    public static bool operator !=(Vector4 a, Vector4 b) => !(a == b);

    public static implicit operator Vector4(Vector3 v) => new(v.X, v.Y, v.Z, 0);
    public static implicit operator Vector4(Vector2 v) => new(v.X, v.Y, 0, 0);
    /// <summary>
    /// W is left out, not divided by: (2, 4, 6, 2) becomes (2, 4, 6).
    /// </summary>
    public static implicit operator Vector3(Vector4 v) => new(v.X, v.Y, v.Z);
    public static implicit operator Vector2(Vector4 v) => new(v.X, v.Y);
    /// <summary>
    /// Red, green, blue and alpha go to X, Y, Z and W as they are, with no scaling or clamping
    /// here.
    /// </summary>
    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);
    public static implicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    /// <summary>
    /// float.Equals treats NaN as equal to NaN, so a vector holding one can still be found as a
    /// key, though == denies it.
    /// </summary>
    public readonly bool Equals(Vector4 other)
        => X.Equals(other.X) && Y.Equals(other.Y) && Z.Equals(other.Z) && W.Equals(other.W);
    public override readonly bool Equals(object? obj) => obj is Vector4 other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z, W);

    public override readonly string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"({X:0.##}, {Y:0.##}, {Z:0.##}, {W:0.##})");
}
