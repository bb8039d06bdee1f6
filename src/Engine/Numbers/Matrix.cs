using System;

namespace Engine.Numbers;

/// <summary>
/// Places points: a turn, stretch and shift in one. Its columns are where right, up and forward go, and the shift.
/// </summary>
public struct Matrix
{
    public Vector3 Right;
    public Vector3 Up;
    public Vector3 Forward;
    public Vector3 Position;

    public static Matrix Identity => new() { Right = Vector3.Right, Up = Vector3.Up, Forward = Vector3.Forward };

    public static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        float x2 = rotation.X * 2, y2 = rotation.Y * 2, z2 = rotation.Z * 2;
        float xx = rotation.X * x2, yy = rotation.Y * y2, zz = rotation.Z * z2;
        float xy = rotation.X * y2, xz = rotation.X * z2, yz = rotation.Y * z2;
        float wx = rotation.W * x2, wy = rotation.W * y2, wz = rotation.W * z2;
        return new Matrix
        {
            Right = new Vector3(1 - (yy + zz), xy + wz, xz - wy) * scale.X,
            Up = new Vector3(xy - wz, 1 - (xx + zz), yz + wx) * scale.Y,
            Forward = new Vector3(xz + wy, yz - wx, 1 - (xx + yy)) * scale.Z,
            Position = position,
        };
    }

    public readonly Vector3 Point(Vector3 p) => Right * p.X + Up * p.Y + Forward * p.Z + Position;
    public readonly Vector3 Vector(Vector3 v) => Right * v.X + Up * v.Y + Forward * v.Z;

    public readonly float Determinant => Vector3.Dot(Right, Vector3.Cross(Up, Forward));

    /// <summary>Undoes this one. Where an axis is squeezed to nothing, nothing comes back along it.</summary>
    public readonly Matrix Inverse
    {
        get
        {
            var determinant = Determinant;
            var one = MathF.Abs(determinant) < 1e-20f ? 0 : 1 / determinant;
            var x = Vector3.Cross(Up, Forward) * one;
            var y = Vector3.Cross(Forward, Right) * one;
            var z = Vector3.Cross(Right, Up) * one;
            return new Matrix
            {
                Right = new Vector3(x.X, y.X, z.X),
                Up = new Vector3(x.Y, y.Y, z.Y),
                Forward = new Vector3(x.Z, y.Z, z.Z),
                Position = -new Vector3(Vector3.Dot(x, Position), Vector3.Dot(y, Position), Vector3.Dot(z, Position)),
            };
        }
    }

    /// <summary>First the right one, then the left one: parent * child.</summary>
    public static Matrix operator *(in Matrix a, in Matrix b) => new()
    {
        Right = a.Vector(b.Right),
        Up = a.Vector(b.Up),
        Forward = a.Vector(b.Forward),
        Position = a.Point(b.Position),
    };
}
