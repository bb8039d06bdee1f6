using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>A smooth line on the ground that can tell how far it is.</summary>
internal sealed class LandLine
{
    private const int Steps = 6;

    private readonly Vector2[] _points;
    private readonly Vector2 _min;
    private readonly Vector2 _max;
    private readonly bool _isClosed;

    public LandLine(IReadOnlyList<Vector2> points, bool isClosed)
    {
        _isClosed = isClosed;
        _points = [.. SmoothLine.Through([.. points.Select(static p => new Vector3(p.X, 0, p.Y))], Steps, isClosed).Select(static p => new Vector2(p.X, p.Z))];
        _min = _points.Aggregate(new Vector2(float.PositiveInfinity, float.PositiveInfinity), Vector2.Min);
        _max = _points.Aggregate(new Vector2(float.NegativeInfinity, float.NegativeInfinity), Vector2.Max);
    }

    public static LandLine Empty { get; } = new([], false);

    /// <summary>Exact up to the reach; beyond it only "far".</summary>
    public float Distance(Vector2 at, float reach)
    {
        var outside = Vector2.Max(Vector2.Max(_min - at, at - _max), Vector2.Zero).Length;
        if (outside > reach || _points.Length < 2)
        {
            return MathF.Max(outside, reach);
        }
        var nearest = float.PositiveInfinity;
        for (var i = 1; i < _points.Length; i++)
        {
            var step = _points[i] - _points[i - 1];
            var way = at - _points[i - 1];
            var ratio = Maths.Clamp01(Vector2.Dot(way, step) / MathF.Max(step.LengthSquared, 1e-9f));
            nearest = MathF.Min(nearest, (way - step * ratio).LengthSquared);
        }
        return MathF.Sqrt(nearest);
    }

    /// <summary>The same, below 0 inside a closed line.</summary>
    public float Signed(Vector2 at, float reach) => _isClosed && Contains(at) ? -Distance(at, reach) : Distance(at, reach);

    private bool Contains(Vector2 at)
    {
        var isInside = false;
        for (var i = 1; i < _points.Length; i++)
        {
            Vector2 a = _points[i - 1], b = _points[i];
            if (a.Y > at.Y != b.Y > at.Y && at.X < (b.X - a.X) * (at.Y - a.Y) / (b.Y - a.Y) + a.X)
            {
                isInside = !isInside;
            }
        }
        return isInside;
    }
}
