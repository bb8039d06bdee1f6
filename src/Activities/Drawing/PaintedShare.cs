using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>How much of a round picture on the ground is painted: points that lie on some of its diameters are counted.</summary>
internal sealed class PaintedShare
{
    private readonly Transform _middle;
    private readonly float _radius;
    private readonly List<Vector3> _places = [];
    private readonly bool[] _isPainted;

    // In metres: paint that is no further away covers a point.
    private readonly float _reach;

    /// <param name="radius">In metres.</param>
    public PaintedShare(Transform middle, float radius, int pointsPerRadius, int diameters)
    {
        (_middle, _radius, _reach) = (middle, radius, radius / pointsPerRadius);
        _places.Add(middle.Position);
        for (var i = 0; i < diameters; i++)
        {
            var way = Quaternion.FromEuler(0, i * 180f / diameters, 0) * middle.Forward;
            for (var k = 1; k <= pointsPerRadius; k++)
            {
                _places.Add(middle.Position + way * (k * _reach));
                _places.Add(middle.Position - way * (k * _reach));
            }
        }
        _isPainted = new bool[_places.Count];
    }

    /// <summary>0 to 1.</summary>
    public float Ratio => (float)_isPainted.Count(static isPainted => isPainted) / _isPainted.Length;

    /// <summary>For each point whether it is painted, to be saved.</summary>
    public IReadOnlyList<bool> Points => _isPainted;

    public void Restore(bool[] points) => Array.Copy(points, _isPainted, Math.Min(points.Length, _isPainted.Length));

    public void Mark(Vector3 position, bool isPainted)
    {
        for (var i = 0; i < _places.Count; i++)
        {
            if (((position with { Y = _places[i].Y }) - _places[i]).LengthSquared <= _reach * _reach)
            {
                _isPainted[i] = isPainted;
            }
        }
    }

    /// <summary>Shows developers which points are counted, and which are painted.</summary>
    public void Show(DebugRings rings) => rings.Show(_middle,
        [new(Vector3.Zero, _radius, Color.Black), .. _places.Select((place, i) => new DebugRings.Ring(_middle.ToLocal(place), _reach, _isPainted[i] ? Color.Green : Color.Red))]);
}
