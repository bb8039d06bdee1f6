using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using Roded.Gameplay.Tracks;
using BuildInfo = Roded.Debugging.BuildInfo;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A line to follow with a finger, from one point to the next. Something runs along it and leaves the line behind.</summary>
public class TracableObject : SceneComponent, IDisposable
{
    /// <summary>How near a finger must come to the next point, in the space of the line.</summary>
    [Authored]
    private float _dotRadius = 1.45f;

    /// <summary>The share of the line that is enough.</summary>
    [Authored]
    private float _maxClearRatio = 0.94f;

    /// <summary>Seconds for a step.</summary>
    [Authored]
    private float _tweenTime = 0.2f;

    /// <summary>Seconds by which the line is behind.</summary>
    [Authored]
    private float _revealDelay = 0.1f;

    [Authored]
    private Ease _easeType = Ease.OutBack;

    [Authored, Needed]
    private TrackPath _trackPath;

    [Authored, Needed]
    private LineRenderer _revealLineRenderer;

    /// <summary>The object from which the points of the line are measured.</summary>
    [Authored, Needed]
    private Transform _localSpaceParent;

    /// <summary>The object that runs along the line.</summary>
    [Authored, Needed]
    private Transform _anchorToMove;

    /// <summary>How far ahead it looks, as a share of the line.</summary>
    [Authored]
    private float _moveAnchorLookAhead = 0.01f;

    /// <summary>Shows developers the point that was reached, and how near a finger must come to the next.</summary>
    [Authored]
    private bool _drawDebugGizmos;

    /// <summary>Shows developers the line as if it had been followed, up to <see cref="_debugFillRatio"/>.</summary>
    [Authored]
    private bool _nonRuntimeDebug;

    [Authored]
    private float _debugFillRatio;

    private readonly DebugRings _debugRings = new();
    private Vector3 _previousPosition;
    private float _currentRatio;
    private int _currentPoint;
    private TweenSequence _fillTween;

    /// <summary>The share that has been followed.</summary>
    public float CurrentRatio => _currentRatio;

    private Vector3 Start => _trackPath.GetPointOnPath(0, PathSpace.Self);

    private bool HasPreview => BuildInfo.IsDevelopmentBuild && _nonRuntimeDebug && _debugFillRatio > 0;

    /// <summary>From the beginning.</summary>
    public void ActivateObject()
    {
        if (HasPreview)
        {
            _revealLineRenderer.Points.Clear();
        }
        PlaceAtStart();
        AddPosition(Start);
    }

    public void ResetObject()
    {
        KillFillTween();
        _revealLineRenderer.Points.Clear();
        PlaceAtStart();
    }

    public void Dispose() => KillFillTween();

    protected override void OnFirstFrame()
    {
        if (!HasPreview)
        {
            return;
        }
        ResetObject();
        for (var ratio = 0f; ratio < _debugFillRatio; ratio += 0.01f)
        {
            AddPosition(_trackPath.GetPointOnPath(ratio, PathSpace.Self));
        }
        PlaceAnchor(_debugFillRatio);
    }

    /// <summary>To the end of its step, at once.</summary>
    public void KillFillTween()
    {
        _fillTween?.Complete();
        _fillTween = null;
    }

    /// <param name="forceRatio">From 0 on it counts as followed so far, wherever the finger is.</param>
    /// <returns>It is enough.</returns>
    public bool OnTouched(Vector3 touchPosition, float forceRatio = -1)
    {
        var before = _currentRatio;
        if (forceRatio >= 0)
        {
            _currentRatio = forceRatio;
        }
        else if (!ValidatePointAndSetRatio(_localSpaceParent.ToLocal(touchPosition)))
        {
            return false;
        }
        if (Maths.Approximately(before, _currentRatio))
        {
            return false;
        }
        KillFillTween();
        var to = _trackPath.GetPointOnPath(_currentRatio, PathSpace.Self);
        _fillTween = Tweens.Sequence();
        _fillTween.Append(_anchorToMove.TweenLocalPosition(to, _tweenTime).WithEase(_easeType));
        _fillTween.Join(_anchorToMove.TweenRotation(LookAhead(_currentRatio, to), _tweenTime).WithEase(_easeType));
        var from = _previousPosition;
        _fillTween.Insert(_revealDelay, Tweens.To(() => from, AddPosition, to, _tweenTime).WithEase(_easeType));
        return _currentRatio >= _maxClearRatio;
    }

    private bool ValidatePointAndSetRatio(Vector3 point)
    {
        var points = _trackPath.PathPoints;
        if (_currentRatio >= _maxClearRatio || _currentPoint == points.Count - 1)
        {
            (_currentRatio, _currentPoint) = (1, points.Count);
            return true;
        }
        if (Vector3.Distance(point, points[Math.Min(_currentPoint + 1, points.Count - 1)]) > _dotRadius)
        {
            return false;
        }
        _currentRatio = _trackPath.GetNearestPoint(points[_currentPoint], space: PathSpace.Self);
        _currentPoint++;
        ShowPoints();
        return true;
    }

    private void PlaceAtStart()
    {
        if (!_trackPath.IsPreCalculated)
        {
            _trackPath.PreCalculatePoints();
        }
        (_currentRatio, _currentPoint) = (0, 0);
        PlaceAnchor(0);
        ShowPoints();
    }

    private void PlaceAnchor(float ratio)
    {
        var place = _trackPath.GetPointOnPath(ratio, PathSpace.Self);
        _anchorToMove.LocalPosition = place;
        _anchorToMove.Rotation = LookAhead(ratio, place);
    }

    private void ShowPoints()
    {
        var points = _trackPath.PathPoints;
        if (_drawDebugGizmos && points.Count > 0)
        {
            _debugRings.Show(_localSpaceParent, new(points[Math.Min(_currentPoint, points.Count - 1)], 0.1f, Color.Green), new(points[Math.Min(_currentPoint + 1, points.Count - 1)], _dotRadius, Color.Red));
        }
    }

    private Quaternion LookAhead(float ratio, Vector3 from)
    {
        var way = _trackPath.GetPointOnPath(Maths.Clamp01(ratio + _moveAnchorLookAhead)) - _trackPath.Transform.ToWorld(from);
        return way.LengthSquared < 1e-10f ? _anchorToMove.Rotation : Quaternion.Look(way, _trackPath.GetWorldUp(ratio));
    }

    private void AddPosition(Vector3 position)
    {
        _previousPosition = position;
        _revealLineRenderer.Points.Add(position);
    }
}
