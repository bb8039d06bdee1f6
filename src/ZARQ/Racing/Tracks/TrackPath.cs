using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace Roded.Gameplay.Tracks;

/// <summary>Another way that a vehicle may take instead of a path.</summary>
[Serializable]
public sealed class AlternateTrackPath
{
    [Authored]
    public string PathName = "";

    [Authored]
    public TrackPath Path;
}

/// <summary>
/// One edge of a network of tracks, from an anchor to an anchor: where it goes, how it leans, and which others it meets.
/// Ratios go from 0 at its start to 1 at its end.
/// </summary>
public class TrackPath : BezierPath
{
    public const float TipBezierHandleOffset = 1.0f;

    private const float UsualCloseness = 0.5f;

    // Below this two points are one.
    private const float SamePlace = 1e-10f;

    /// <summary>Made at the start if it is empty or taken.</summary>
    [Authored]
    public string ID = "";

    /// <summary>The ids of those that meet it at one of its anchors.</summary>
    [Authored]
    public List<string> ConnectingPaths = [];

    [Authored]
    public TrackAnchor StartAnchor;

    [Authored]
    public TrackAnchor EndAnchor;

    [Authored]
    public List<AlternateTrackPath> AlternatePaths = [];

    /// <summary>No vehicle turns into a path that is not active.</summary>
    [Authored]
    public bool IsPathActive = true;

    /// <summary>Paths that touch this one without being connected to it.</summary>
    [Authored]
    public List<TrackPath> ExcludingPaths = [];

    [Authored]
    private List<NormalData> _normals = [];

    private readonly List<TrackAnchor> TrackAnchors = new(2);

    public List<NormalData> Normals
    {
        get => _normals;
        protected set => _normals = value;
    }

    /// <summary>Null unless the points of the path lie at even distances.</summary>
    public PathSegmentsHandler PathSegmentsHandler { get; protected set; }

    /// <summary>Both anchors have been set once, so the handles next to them stay as they are.</summary>
    public bool AreTipsInitialized { get; protected internal set; }

    public List<TrackAnchor> Anchors
    {
        get
        {
            if (TrackAnchors.Count == 0)
            {
                TrackAnchors.AddRange(new[] { StartAnchor, EndAnchor }.Where(Alive));
            }
            return TrackAnchors;
        }
    }

    public override void PreCalculatePoints()
    {
        base.PreCalculatePoints();
        GeneratePathSegments();
    }

    public override Vector3 GetPointOnPath(float ratio, PathSpace space = PathSpace.World)
    {
        if (CurveDefinition != CurveDefinition.Distance || PathPoints.Count == 0)
        {
            return base.GetPointOnPath(MathF.Max(ratio, 0), space);
        }
        var at = Maths.Clamp01(ratio) * (PathPoints.Count - 1);
        var index = Math.Min((int)at, PathPoints.Count - 1);
        var point = Vector3.Lerp(PathPoints[index], PathPoints[Math.Min(index + 1, PathPoints.Count - 1)], at - index);
        return space == PathSpace.World ? Transform.ToWorld(point) : point;
    }

    public override void UpdateLength()
    {
        base.UpdateLength();
        SpreadNormals();
    }

    public override void OnPathUpdated()
    {
        base.OnPathUpdated();
        UpdateTipNormals();
        PreCalculatePoints();
    }

    /// <summary>Looks only at the segments round the place, where there are any.</summary>
    public override float GetNearestPoint(Vector3 point, float ratioIncrement = RatioIncrement, PathSpace space = PathSpace.World)
    {
        if (GetClosestPathSegment(point, out var index, space) is null)
        {
            return GetNearestPointOnBezier(point, ratioIncrement, space);
        }
        return GetNearestPointAround(index, space == PathSpace.World ? Transform.ToLocal(point) : point);
    }

    /// <param name="segmentIndex">Below zero for the first of its segments.</param>
    /// <param name="place">In local space.</param>
    internal float GetNearestPointAround(int segmentIndex, Vector3 place)
    {
        var segments = PathSegmentsHandler.PathSegments;
        var nearest = segments[Math.Max(segmentIndex - 1, 0)].StartIndex;
        for (var i = nearest + 1; i <= segments[Math.Min(segmentIndex + 1, segments.Count - 1)].EndIndex; i++)
        {
            nearest = Vector3.DistanceSquared(PathPoints[i], place) < Vector3.DistanceSquared(PathPoints[nearest], place) ? i : nearest;
        }
        var (before, after) = (Math.Max(nearest - 1, 0), Math.Min(nearest + 1, PathPoints.Count - 1));
        var isBefore = Vector3.DistanceSquared(PathPoints[before], place) < Vector3.DistanceSquared(PathPoints[after], place);
        var (from, to) = isBefore ? (before, nearest) : (nearest, after);
        var gap = PathPoints[to] - PathPoints[from];
        // Stays between the two points: only a part of the path was searched, so the place may lie far from it.
        var share = gap.LengthSquared < SamePlace ? 0 : Maths.Clamp01(Vector3.Dot(place - PathPoints[from], gap) / gap.LengthSquared);
        return (from + share * (to - from)) / (PathPoints.Count - 1);
    }

    public virtual float GetNearestPointOnBezier(Vector3 point, float ratioIncrement = RatioIncrement, PathSpace space = PathSpace.World)
        => base.GetNearestPoint(point, ratioIncrement, space);

    /// <summary>Moves the ends of the path to its anchors; the first time also the handles next to them.</summary>
    public virtual void AssignAnchorsToPath()
    {
        if (Alive(StartAnchor) && Points.Count > 1)
        {
            SetTip(StartAnchor, 0, 1);
        }
        if (Alive(EndAnchor) && Points.Count > 1)
        {
            SetTip(EndAnchor, Points.Count - 1, Points.Count - 2);
        }
        AreTipsInitialized = Alive(StartAnchor) && Alive(EndAnchor);
        foreach (var anchor in new[] { EndAnchor, StartAnchor })
        {
            if (Alive(anchor) && anchor.Paths?.Contains(this) is false)
            {
                anchor.Paths.Add(this);
            }
        }
        UpdateTipNormals();
    }

    /// <summary>Called after another path was connected to this one.</summary>
    public virtual void OnTrackPathConnectionsUpdated()
    {
    }

    /// <summary>The direction of the path at a ratio, in local space.</summary>
    public Vector3 GetLocalForward(float ratio)
    {
        if (PathPoints.Count == 0)
        {
            return Vector3.Zero;
        }
        // At the ends the handles give a more exact direction.
        var points = ratio is 0 or 1 ? Points : PathPoints;
        var index = ratio < 1 ? Math.Max((int)(points.Count * ratio), 0) : points.Count - 1;
        // Every vehicle calls this in every frame, so nothing is allocated here.
        var step = index < points.Count - 1 ? 1 : -1;
        for (var i = index + step; i >= 0 && i < points.Count; i += step)
        {
            if (Vector3.DistanceSquared(points[i], points[index]) >= SamePlace)
            {
                return ((points[i] - points[index]) * step).Normalized;
            }
        }
        return Vector3.Zero;
    }

    /// <summary>In local space.</summary>
    public Vector3 GetUp(float ratio) => GetLocalVector(ratio, Vector3.Up);

    public Vector3 GetWorldUp(float ratio) => Transform.DirectionToWorld(GetUp(ratio));

    /// <summary>In local space.</summary>
    public Vector3 GetRight(float ratio) => Vector3.Cross(GetUp(ratio), GetLocalForward(ratio));

    /// <summary>The direction along the path that is nearest to the direction of a view.</summary>
    public virtual Vector3 GetForwardVectorOnPath(Vector3 inputPosition, Vector3 forwardVector, float forwardEvaluationMultiplier, float customRatioIncrement = RatioIncrement, bool ignoreForwardY = false)
    {
        // Where the next place is the same, the one before it tells the way.
        const float Step = 0.1f, Tip = 0.05f, Outwards = 0.3f;
        var forward = ignoreForwardY ? forwardVector with { Y = 0 } : forwardVector;
        var ratio = GetNearestPoint(inputPosition, customRatioIncrement);
        var next = GetNearestPoint(inputPosition + forward.Normalized * forwardEvaluationMultiplier, customRatioIncrement);
        if (next == ratio)
        {
            ratio += ratio < Tip && !LooksOut(StartAnchor) ? -Step : ratio > 1 - Tip && LooksOut(EndAnchor) ? -Step : Step;
        }
        var way = GetPointOnPath(next) - GetPointOnPath(ratio);
        return way.LengthSquared < SamePlace ? forward : way.Normalized;

        bool LooksOut(TrackAnchor anchor) => Alive(anchor) && Vector3.Dot(forward, anchor.Transform.Forward) > Outwards;
    }

    /// <summary>The same, from the direction to the right of the viewer.</summary>
    public virtual Vector3 GetForwardVectorOnPathCross(Vector3 inputPosition, Vector3 rightVector, float forwardEvaluationMultiplier, float customRatioIncrement = RatioIncrement)
        => GetForwardVectorOnPath(inputPosition, Vector3.Cross(rightVector, GetWorldUp(GetNearestPoint(inputPosition, customRatioIncrement))), forwardEvaluationMultiplier, customRatioIncrement);

    public PathSegment GetClosestPathSegment(Vector3 point, out int segmentIndex, PathSpace space = PathSpace.World)
    {
        segmentIndex = -1;
        var segments = PathSegmentsHandler?.PathSegments ?? [];
        var place = space == PathSpace.World ? Transform.ToLocal(point) : point;
        var best = float.PositiveInfinity;
        for (var i = 0; i < segments.Count; i++)
        {
            var distance = Vector3.DistanceSquared(segments[i].MiddlePoint, place);
            if (distance < best)
            {
                (best, segmentIndex) = (distance, i);
            }
        }
        return segmentIndex < 0 ? null : segments[segmentIndex];
    }

    public bool IsPointCloseToPath(Vector3 worldPosition, float maxDistance = float.NaN)
    {
        var furthest = float.IsNaN(maxDistance) ? UsualCloseness : maxDistance;
        return PathSegmentsHandler?.IsPointWithinBounds(Transform.ToLocal(worldPosition), furthest * furthest)
            ?? Vector3.DistanceSquared(GetPointOnPath(GetNearestPoint(worldPosition)), worldPosition) <= furthest * furthest;
    }

    public void AddNormal(float distance) => AddNormal(distance, 0);

    public void AddNormal(float distance, float ratio)
    {
        _normals.Add(new NormalData { Distance = distance, Ratio = ratio });
        SortNormals();
    }

    public void SortNormals() => _normals.Sort();

    /// <summary>One of the points that shape the path.</summary>
    public Vector3 GetHandlePoint(int id) => id < GetNumberOfControlPoints() ? Points[id] : Vector3.Zero;

    public void SetHandlePoint(int id, Vector3 newPosition)
    {
        if (id < GetNumberOfControlPoints())
        {
            Points[id] = newPosition;
        }
    }

    public int GetNumberOfControlPoints() => Points?.Count ?? 0;

    /// <summary>Itself and all that one can come to from it.</summary>
    public List<TrackPath> GetAllReachableTrackPaths()
    {
        var reached = new List<TrackPath>();
        Reach(this);
        return reached;

        void Reach(TrackPath path)
        {
            reached.Add(path);
            foreach (var id in path.ConnectingPaths)
            {
                if (TrackController.Instance.GetTrackPath(id) is { } next && Alive(next) && !reached.Contains(next))
                {
                    Reach(next);
                }
            }
        }
    }

    /// <summary>Without a name, the first; itself where there is no other way.</summary>
    public TrackPath GetAlternatePath(string pathName = "")
        => AlternatePaths is not { Count: > 0 } ? this : string.IsNullOrEmpty(pathName) ? AlternatePaths[0].Path : AlternatePaths.Find(way => way.PathName == pathName)?.Path;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (string.IsNullOrEmpty(ID) || TrackController.Instance.ContainsPath(this))
        {
            ID = Guid.NewGuid().ToString();
        }
        TrackController.Instance.RegisterPath(this);
        AssignAnchorsToPath();
        UpdateLength();
        UpdateTipNormals();
        PreCalculatePoints();
        ExcludingPaths.ForEach(path => ConnectingPaths.Remove(IfAlive(path)?.ID));
    }

    protected override void OnDestroyed()
    {
        if (!TrackController.IsInstanceNull)
        {
            TrackController.Instance.RemovePath(this);
        }
        base.OnDestroyed();
    }

    protected override void CreateDefaultControlPoints()
    {
        if (Points.Count == 0)
        {
            Points.AddRange([Vector3.Zero, new Vector3(0.25f, 0, 0), new Vector3(0.75f, 0, 0), Vector3.Right]);
        }
        UpdateLength();
    }

    /// <summary>Keeps each normal at its share of the path after the length has changed.</summary>
    protected void SpreadNormals()
    {
        for (var i = 1; i < _normals.Count; i++)
        {
            _normals[i].Distance = i == _normals.Count - 1 ? Length : _normals[i].Ratio * Length;
        }
    }

    private void SetTip(TrackAnchor anchor, int tip, int handle)
    {
        Points[tip] = Transform.ToLocal(anchor.Transform.Position);
        if (!AreTipsInitialized)
        {
            Points[handle] = Points[tip] + Transform.DirectionToLocal(-anchor.Transform.Forward) * TipBezierHandleOffset;
        }
    }

    private void UpdateTipNormals()
    {
        if (_normals.Count == 0)
        {
            _normals.AddRange([new NormalData(), new NormalData()]);
        }
        (_normals[^1].Distance, _normals[^1].Ratio) = (Length, 1);
        for (var i = 0; i < _normals.Count; i++)
        {
            _normals[i].IsLocked = i == 0 || i == _normals.Count - 1;
        }
    }

    private Vector3 GetLocalVector(float ratio, Vector3 vector)
    {
        if (_normals.Count == 0)
        {
            return vector;
        }
        var distance = Length * ratio;
        var (from, to) = (_normals[0], _normals[^1]);
        for (var i = 0; i + 1 < _normals.Count; i++)
        {
            if (_normals[i].Distance <= distance && distance <= _normals[i + 1].Distance)
            {
                (from, to) = (_normals[i], _normals[i + 1]);
                break;
            }
        }
        var gap = to.Distance - from.Distance;
        return Vector3.Slerp(Quaternion.FromEuler(from.Normal) * vector, Quaternion.FromEuler(to.Normal) * vector, gap > 0 ? Maths.Clamp01((distance - from.Distance) / gap) : 0);
    }

    private void GeneratePathSegments()
    {
        if (CurveDefinition == CurveDefinition.Distance && PathPoints.Count > 0 && PointDistance > 0)
        {
            PathSegmentsHandler ??= new PathSegmentsHandler();
            PathSegmentsHandler.Initialize(this);
            PathSegmentsHandler.GeneratePathSegments(PathPoints, PointDistance, this);
        }
    }
}
