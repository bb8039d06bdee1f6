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

/// <summary>The six planes around what a camera sees, held against a box four at a time.</summary>
internal readonly struct Frustum : IBoxTest
{
    private readonly Planes _sides;
    private readonly Planes _ends;

    public Frustum(in Projection p)
    {
        Vector4 Row(int i, in Projection m) => new(m.X[i], m.Y[i], m.Z[i], m.W[i]);
        Vector4 x = Row(0, p), y = Row(1, p), z = Row(2, p), w = Row(3, p);
        _sides = new Planes(w + x, w - x, w + y, w - y);
        _ends = new Planes(w + z, w - z, w + z, w - z);
    }

    /// <summary>False only when the box is surely outside.</summary>
    public bool Sees(Bounds box) => _sides.Touch(box.Center, box.Extents, default) && _ends.Touch(box.Center, box.Extents, default);

    /// <summary>The same for a box that is drawn out along a way, as the shadow of what is in it.</summary>
    public bool Sees(Bounds box, Vector3 way) => _sides.Touch(box.Center, box.Extents, way) && _ends.Touch(box.Center, box.Extents, way);

    public bool MayMeet(Vector3 min, Vector3 max) => Sees(Bounds.FromCorners(min, max));

    private readonly struct Planes(Vector4 a, Vector4 b, Vector4 c, Vector4 d)
    {
        private readonly Vector128<float> _x = Vector128.Create(a.X, b.X, c.X, d.X);
        private readonly Vector128<float> _y = Vector128.Create(a.Y, b.Y, c.Y, d.Y);
        private readonly Vector128<float> _z = Vector128.Create(a.Z, b.Z, c.Z, d.Z);
        private readonly Vector128<float> _w = Vector128.Create(a.W, b.W, c.W, d.W);

        // Whether some of the box, or of the way that it is drawn out along, is on the inner side of each.
        public bool Touch(Vector3 center, Vector3 extents, Vector3 way)
        {
            var middle = _x * center.X + _y * center.Y + _z * center.Z + _w;
            var reach = Vector128.Abs(_x) * extents.X + Vector128.Abs(_y) * extents.Y + Vector128.Abs(_z) * extents.Z;
            var drawnOut = Vector128.Max(Vector128<float>.Zero, _x * way.X + _y * way.Y + _z * way.Z);
            return Vector128.GreaterThanOrEqualAll(middle + reach + drawnOut, Vector128<float>.Zero);
        }
    }
}
