/*
 * Keeps a rectangle as a corner and a size, and works out the far corner, the centre, the tests
 * and the shared part from those four numbers on demand. Equality compares the numbers exactly,
 * unlike == on Vector2, which allows a tiny distance. A negative size is accepted as given, and
 * Contains is then false for any point.
 */
using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>An upright rectangle on a plane, measured from its bottom left corner.</summary>
[Serializable]
public struct Rect : IEquatable<Rect>
{
    public float X;
    public float Y;
    public float Width;
    public float Height;

    public Rect(float x, float y, float width, float height)
    {
        X = x;
        Y = y;
        Width = width;
        Height = height;
    }

    public Rect(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y)
    {
    }

    public static Rect FromCorners(Vector2 min, Vector2 max) => new(min, max - min);

    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(X + Width, Y + Height);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// Left and bottom edges are inside, right and top are not: with X 0 and Width 2, 0 is in and 2
    /// is out, so neighbours don't both claim their border.
    /// </summary>
    public readonly bool Contains(Vector2 point)
        => point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;

    public readonly bool Overlaps(Rect other)
        => other.X < X + Width && X < other.X + other.Width && other.Y < Y + Height && Y < other.Y + other.Height;

    /// <summary>The part that lies in both; without a size when there is none.</summary>
    public readonly Rect Shared(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        // The outer Max keeps the size from going negative: (0, 0, 2 x 2) and (5, 0, 1 x 1) give
        // min (5, 0) and max (5, 1), so 0 x 1.
        return FromCorners(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    public readonly bool Equals(Rect other)
        => X.Equals(other.X) && Y.Equals(other.Y) && Width.Equals(other.Width) && Height.Equals(other.Height);
    public override readonly bool Equals(object? obj) => obj is Rect other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Width, Height);
    public static bool operator ==(Rect a, Rect b) => a.Equals(b);
    public static bool operator !=(Rect a, Rect b) => !a.Equals(b);

    public override readonly string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"({X:0.##}, {Y:0.##}, {Width:0.##} x {Height:0.##})");
}
