using System;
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

/// <summary>The six planes around what a camera sees.</summary>
internal struct Frustum : IBoxTest
{
    private Vector4 _a, _b, _c, _d, _e, _f;

    public Frustum(in Projection p)
    {
        Vector4 Row(int i, in Projection m) => new(m.X[i], m.Y[i], m.Z[i], m.W[i]);
        Vector4 x = Row(0, p), y = Row(1, p), z = Row(2, p), w = Row(3, p);
        (_a, _b, _c, _d, _e, _f) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>False only when the box is surely outside.</summary>
    public readonly bool Sees(Bounds box) => Side(_a, box) && Side(_b, box) && Side(_c, box) && Side(_d, box) && Side(_e, box) && Side(_f, box);

    /// <summary>The same for a box that is drawn out along a way, as the shadow of what is in it.</summary>
    public readonly bool Sees(Bounds box, Vector3 way)
        => Side(_a, box, way) && Side(_b, box, way) && Side(_c, box, way) && Side(_d, box, way) && Side(_e, box, way) && Side(_f, box, way);

    public readonly bool MayMeet(Vector3 min, Vector3 max) => Sees(Bounds.FromCorners(min, max));

    private static bool Side(Vector4 plane, Bounds box, Vector3 way = default)
        => MathF.Max(0, Vector3.Dot((Vector3)plane, way)) + plane.X * box.Center.X + plane.Y * box.Center.Y + plane.Z * box.Center.Z + plane.W
            + MathF.Abs(plane.X) * box.Extents.X + MathF.Abs(plane.Y) * box.Extents.Y + MathF.Abs(plane.Z) * box.Extents.Z >= 0;
}
