using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Carries something through points along a round curve, at an even pace however far they lie apart.</summary>
internal sealed class PathTween : Tween
{
    private const int StepsBetweenPoints = 20;

    private readonly Transform _moved;
    private readonly IReadOnlyList<Vector3> _given;
    private readonly bool _isLocal;
    private readonly bool _facesWay;
    private readonly Vector3[] _points;

    // How long the way is up to each step.
    private readonly float[] _lengths;

    public PathTween(Transform moved, IReadOnlyList<Vector3> points, float seconds, bool isLocal, bool facesWay)
    {
        (_moved, _given, _isLocal, _facesWay) = (moved, points, isLocal, facesWay);
        _points = new Vector3[points.Count + 1];
        _lengths = new float[points.Count * StepsBetweenPoints + 1];
        Target = moved;
        Length = Math.Max(0, seconds);
    }

    private protected override float FindWay()
    {
        _points[0] = _isLocal ? _moved.LocalPosition : _moved.Position;
        for (var i = 0; i < _given.Count; i++)
        {
            _points[i + 1] = IsRelative ? _points[0] + _given[i] : _given[i];
        }
        var last = _points[0];
        for (var i = 1; i < _lengths.Length; i++)
        {
            var next = At((float)i / StepsBetweenPoints);
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
        return _lengths[^1];
    }

    private protected override void Show(bool tells)
    {
        if (_given.Count == 0)
        {
            return;
        }
        var place = FindPlace(EasedRatio * _lengths[^1]);
        var position = At(place);
        if (_isLocal)
        {
            _moved.LocalPosition = position;
        }
        else
        {
            _moved.Position = position;
        }
        var way = _facesWay ? At(place + 0.01f) - At(place - 0.01f) : Vector3.Zero;
        if (way != Vector3.Zero)
        {
            _moved.Forward = _isLocal && _moved.Parent is { } parent ? parent.DirectionToWorld(way) : way;
        }
    }

    // From the way that is behind it to a place between the points: 1.5 is halfway from the second to the third.
    private float FindPlace(float way)
    {
        var step = Array.BinarySearch(_lengths, way);
        if (step < 0)
        {
            step = Math.Clamp(~step - 1, 0, _lengths.Length - 2);
            var length = _lengths[step + 1] - _lengths[step];
            return (step + (length > 0 ? (way - _lengths[step]) / length : 0)) / StepsBetweenPoints;
        }
        return (float)step / StepsBetweenPoints;
    }

    private Vector3 At(float place)
    {
        place = Math.Clamp(place, 0, _points.Length - 1);
        var from = Math.Min((int)place, _points.Length - 2);
        float t = place - from, t2 = t * t, t3 = t2 * t;
        Vector3 a = _points[from], b = _points[from + 1];
        // Each point is passed in the direction from its one neighbour to the other.
        Vector3 slopeA = (b - _points[Math.Max(0, from - 1)]) / 2, slopeB = (_points[Math.Min(from + 2, _points.Length - 1)] - a) / 2;
        return a * (2 * t3 - 3 * t2 + 1) + slopeA * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + slopeB * (t3 - t2);
    }
}
