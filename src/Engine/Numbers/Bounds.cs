using System;

namespace Engine.Numbers;

/// <summary>The upright box around something.</summary>
[Serializable]
public struct Bounds : IEquatable<Bounds>
{
    public Vector3 Center;

    public Vector3 Size;

    public Bounds(Vector3 center, Vector3 size)
    {
        Center = center;
        Size = size;
    }

    public static Bounds FromCorners(Vector3 min, Vector3 max) => new((min + max) * 0.5f, max - min);

    /// <summary>Half the size.</summary>
    public Vector3 Extents
    {
        readonly get => Size * 0.5f;
        set => Size = value * 2;
    }

    public readonly Vector3 Min => Center - Extents;
    public readonly Vector3 Max => Center + Extents;

    public void Encapsulate(Vector3 point) => this = FromCorners(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public void Encapsulate(Bounds other)
        => this = FromCorners(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box around this one and what was found before it, if there was anything.</summary>
    public readonly Bounds Joined(Bounds? before)
    {
        var all = before ?? this;
        all.Encapsulate(this);
        return all;
    }

    /// <summary>Makes the box larger by this much in all, half of it on each side.</summary>
    public void Expand(float by) => Size += Vector3.One * by;

    public readonly bool Contains(Vector3 point)
    {
        var way = point - Center;
        return MathF.Abs(way.X) <= Extents.X && MathF.Abs(way.Y) <= Extents.Y && MathF.Abs(way.Z) <= Extents.Z;
    }

    /// <summary>One of its eight corners, 0 to 7.</summary>
    public readonly Vector3 Corner(int which) => Center + Vector3.Scale(Extents, new Vector3((which & 1) * 2 - 1, (which & 2) - 1, (which & 4) / 2 - 1));

    /// <summary>Whether the straight way from a place goes through the box.</summary>
    public readonly bool IsCrossed(Vector3 from, Vector3 way)
    {
        float enters = 0, leaves = 1;
        for (var axis = 0; axis < 3; axis++)
        {
            float a = (Min[axis] - from[axis]) / way[axis], b = (Max[axis] - from[axis]) / way[axis];
            (enters, leaves) = (MathF.Max(enters, MathF.Min(a, b)), MathF.Min(leaves, MathF.Max(a, b)));
        }
        return enters < leaves;
    }

    /// <summary>The nearest point of the box; a point inside is its own.</summary>
    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Min(Vector3.Max(point, Min), Max);

    public readonly float DistanceSquared(Vector3 point) => (ClosestPoint(point) - point).LengthSquared;

    /// <summary>The upright box around this one after it was placed somewhere.</summary>
    public readonly Bounds Transformed(in Matrix by)
    {
        var reach = Abs(by.Right) * Extents.X + Abs(by.Up) * Extents.Y + Abs(by.Forward) * Extents.Z;
        return new Bounds { Center = by.Point(Center), Extents = reach };
    }

    private static Vector3 Abs(Vector3 v) => new(MathF.Abs(v.X), MathF.Abs(v.Y), MathF.Abs(v.Z));

    public readonly bool Equals(Bounds other) => Center.Equals(other.Center) && Size.Equals(other.Size);
    public override readonly bool Equals(object? obj) => obj is Bounds other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(Center, Size);
    public static bool operator ==(Bounds a, Bounds b) => a.Center == b.Center && a.Size == b.Size;
    public static bool operator !=(Bounds a, Bounds b) => !(a == b);
    public override readonly string ToString() => $"{Center} +- {Extents}";
}

/// <summary>A line from a place in one direction. The direction has length 1.</summary>
public readonly struct Ray
{
    public Ray(Vector3 origin, Vector3 direction)
    {
        Origin = origin;
        Direction = direction.Normalized;
    }

    public Vector3 Origin { get; }
    public Vector3 Direction { get; }

    public Vector3 At(float distance) => Origin + Direction * distance;
}
