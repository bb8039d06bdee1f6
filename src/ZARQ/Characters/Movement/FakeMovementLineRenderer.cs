using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A short trail behind something that moves.</summary>
public class FakeMovementLineRenderer : SceneComponent
{
    [Authored, Needed]
    private LineRenderer _lineRenderer;

    [Authored]
    private float _pointLifetime = 0.5f;

    [Authored]
    private float _minimumPointDistance = 0.25f;

    private readonly List<Vector3> _points = [];

    // When each point was added, the first one left out: it is always where the line is.
    private readonly Queue<double> _pointLife = new();
    private Transform _character;
    private Vector3? _lastPosition;

    public void Initialize(Transform character)
    {
        _character = character;
        _points.Clear();
        _points.Add(_lineRenderer.Transform.Position);
        _lineRenderer.IsInWorldSpace = true;
    }

    public void UpdateRenderer()
    {
        while (_pointLife.Count > 0 && Clock.Now > _pointLife.Peek() + _pointLifetime)
        {
            _pointLife.Dequeue();
            _points.RemoveAt(_points.Count - 1);
        }
        var position = _character.Position;
        var moved = position - (_lastPosition ??= position);
        if (!_lineRenderer.SceneObject.ActiveInHierarchy)
        {
            return;
        }
        if (Vector3.Dot(moved, _character.Forward) < 0)
        {
            // Backing up, it would run into its own trail.
            for (var i = 1; i < _points.Count; i++)
            {
                _points[i] += moved;
            }
        }
        var start = _lineRenderer.Transform.Position;
        if (_points.Count < 2 || Vector3.Distance(_points[1], Transform.Position) > _minimumPointDistance)
        {
            _points.Insert(1, start);
            _pointLife.Enqueue(Clock.Now);
        }
        _points[0] = start;
        _lineRenderer.Points = _points;
        _lastPosition = position;
    }
}
