using System;
using System.Runtime.Intrinsics;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Sixteen numbers that bring a point of the world into a picture: columns one after another, as graphics cards want them.</summary>
internal struct Projection
{
    public Vector4 X;
    public Vector4 Y;
    public Vector4 Z;
    public Vector4 W;

    // The world is left-handed with z forward, and so is the picture: right stays right, and depth grows with distance.

    public static Projection Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var zoom = 1 / MathF.Tan(fieldOfView * Maths.RadiansPerDegree / 2);
        return new Projection
        {
            X = new Vector4(zoom / aspect, 0),
            Y = new Vector4(0, zoom),
            Z = new Vector4(0, 0, (far + near) / (far - near), 1),
            W = new Vector4(0, 0, -2 * far * near / (far - near), 0),
        };
    }

    public static Projection Flat(float halfHeight, float aspect, float near, float far) => new()
    {
        X = new Vector4(1 / (halfHeight * aspect), 0),
        Y = new Vector4(0, 1 / halfHeight),
        Z = new Vector4(0, 0, 2 / (far - near)),
        W = new Vector4(0, 0, -(far + near) / (far - near), 1),
    };

    /// <summary>Pixels from the bottom left to the whole picture.</summary>
    public static Projection Pixels(float width, float height) => new()
    {
        X = new Vector4(2 / width, 0),
        Y = new Vector4(0, 2 / height),
        Z = new Vector4(0, 0, 0.0001f),
        W = new Vector4(-1, -1, 0, 1),
    };

    /// <summary>First the placement, then this.</summary>
    public readonly Projection After(in Matrix placement) => new()
    {
        X = Apply(new Vector4(placement.Right, 0)),
        Y = Apply(new Vector4(placement.Up, 0)),
        Z = Apply(new Vector4(placement.Forward, 0)),
        W = Apply(new Vector4(placement.Position, 1)),
    };

    public readonly Vector4 Apply(Vector4 v) => X * v.X + Y * v.Y + Z * v.Z + W * v.W;
}

/// <summary>The six planes around a camera's view, which are compared with a box all at once.</summary>
internal readonly struct Frustum : IBoxTest
{
    private readonly Vector256<float> _x;
    private readonly Vector256<float> _y;
    private readonly Vector256<float> _z;
    private readonly Vector256<float> _w;

    public Frustum(in Projection p)
    {
        (_x, _y, _z, _w) = (Sides(p.X), Sides(p.Y), Sides(p.Z), Sides(p.W));

        // The last two only fill it up.
        static Vector256<float> Sides(Vector4 m) => Vector256.Create(m.W + m.X, m.W - m.X, m.W + m.Y, m.W - m.Y, m.W + m.Z, m.W - m.Z, m.W + m.Z, m.W - m.Z);
    }

    /// <summary>False only when the box is surely outside.</summary>
    public bool Sees(in Bounds box)
        => Vector256.GreaterThanOrEqualAll(MiddleOf(box.Center) + ReachOf(box.Extents), Vector256<float>.Zero);

    /// <summary>The same for a box that is stretched in a direction, as the shadow of a thing inside it.</summary>
    public bool Sees(in Bounds box, Vector3 way)
    {
        var drawnOut = Vector256.Max(Vector256<float>.Zero, _x * way.X + _y * way.Y + _z * way.Z);
        return Vector256.GreaterThanOrEqualAll(MiddleOf(box.Center) + ReachOf(box.Extents) + drawnOut, Vector256<float>.Zero);
    }

    public bool MayMeet(Vector3 min, Vector3 max) => Sees(Bounds.FromCorners(min, max));

    public bool HoldsAll(Vector3 min, Vector3 max)
        => Vector256.GreaterThanOrEqualAll(MiddleOf((min + max) * 0.5f) - ReachOf((max - min) * 0.5f), Vector256<float>.Zero);

    // How far it is inside each plane, and how far the box reaches towards them.
    private Vector256<float> MiddleOf(Vector3 center) => _x * center.X + _y * center.Y + _z * center.Z + _w;

    private Vector256<float> ReachOf(Vector3 extents) => Vector256.Abs(_x) * extents.X + Vector256.Abs(_y) * extents.Y + Vector256.Abs(_z) * extents.Z;
}
