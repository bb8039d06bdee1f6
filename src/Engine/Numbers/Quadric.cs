/*
 * Sums weighted planes into one quadratic form, so that measuring a point against all of them
 * costs the same however many were added. The Add methods gather, At reads the error, and Lowest
 * uses the sums to place the point when two become one. A default value is a valid empty sum with
 * error 0 everywhere.
 */
using System;

namespace Engine.Numbers;

/// <summary>The sum of squared distances to planes, each counting by its area.</summary>
internal struct Quadric
{
    private double _xx, _xy, _xz, _yy, _yz, _zz, _x, _y, _z, _rest;

    public float Area { get; private set; }

    /// <summary>The area that isn't hidden.</summary>
    public float Seen { get; private set; }

    /// <summary>
    /// The normal must have length 1 for the error to be a true distance. A plane with area 0 still
    /// adds to the error but to neither Area nor Seen.
    /// </summary>
    public void Add(Vector3 normal, Vector3 point, float weight, float area)
    {
        double x = normal.X, y = normal.Y, z = normal.Z, w = weight, d = -(x * point.X + y * point.Y + z * point.Z);
        _xx += w * x * x;
        _xy += w * x * y;
        _xz += w * x * z;
        _yy += w * y * y;
        _yz += w * y * z;
        _zz += w * z * z;
        _x += w * x * d;
        _y += w * y * d;
        _z += w * z * d;
        _rest += w * d * d;
        Area += area;
        Seen += area > 0 ? weight : 0;
    }

    public void Add(in Quadric other)
    {
        _xx += other._xx;
        _xy += other._xy;
        _xz += other._xz;
        _yy += other._yy;
        _yz += other._yz;
        _zz += other._zz;
        _x += other._x;
        _y += other._y;
        _z += other._z;
        _rest += other._rest;
        Area += other.Area;
        Seen += other.Seen;
    }

    public readonly float At(Vector3 p)
    {
        double x = p.X, y = p.Y, z = p.Z;
        // Rounding can push the sum just below 0, hence the Max. For the plane y = 1 with weight
        // 2, a point at y = 3 gives 18 - 12 + 2 = 8, the weight times 2 squared.
        return (float)Math.Max(0, _xx * x * x + _yy * y * y + _zz * z * z + 2 * (_xy * x * y + _xz * x * z + _yz * y * z + _x * x + _y * y + _z * z) + _rest);
    }

    /// <summary>The best place for two points that become one. Where planes leave it open it lies between them.</summary>
    public readonly Vector3 Lowest(Vector3 from, Vector3 to)
    {
        var middle = (from + to) * 0.5f;
        // Added to the diagonal, this keeps the divisor above 0 where planes leave a direction
        // open, and holds the answer near the middle.
        var hold = 1e-3 * (_xx + _yy + _zz) + 1e-18;
        double a = _xx + hold, b = _yy + hold, c = _zz + hold;
        // How steep it is at the middle, and how far down from there.
        var (gx, gy, gz) = (_xx * middle.X + _xy * middle.Y + _xz * middle.Z + _x, _xy * middle.X + _yy * middle.Y + _yz * middle.Z + _y, _xz * middle.X + _yz * middle.Y + _zz * middle.Z + _z);
        double p = b * c - _yz * _yz, q = _xz * _yz - _xy * c, r = _xy * _yz - _xz * b;
        var whole = a * p + _xy * q + _xz * r;
        var down = new Vector3(
            (float)(-(p * gx + q * gy + r * gz) / whole),
            (float)(-(q * gx + (a * c - _xz * _xz) * gy + (_xy * _xz - a * _yz) * gz) / whole),
            (float)(-(r * gx + (_xy * _xz - a * _yz) * gy + (a * b - _xy * _xy) * gz) / whole));
        // A step as long as the gap between the points, or NaN, is dropped for the end with the
        // lower error; a tie gives to.
        return down.LengthSquared < (to - from).LengthSquared ? middle + down : At(from) < At(to) ? from : to;
    }
}
