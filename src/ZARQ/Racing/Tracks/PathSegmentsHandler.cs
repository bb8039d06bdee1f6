/*
 * Divides the sampled points of a path into overlapping index ranges and answers whether a place
 * is near one of them. GeneratePathSegments has to run first: it fills the list and sets the
 * squared distance that IsPointWithinBounds uses by default. Running it again replaces all earlier
 * segments.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Roded.Gameplay.Tracks;

/// <summary>Cuts a path into short segments and finds the one near a place.</summary>
public class PathSegmentsHandler
{
    public List<PathSegment> PathSegments { get; } = [];

    public TrackPath TrackPath { get; private set; }

    public bool HasData { get; private set; }

    /// <summary>From the middle of the segment that was looked at last to the place.</summary>
    public Vector3 TempVector { get; private set; }

    public float MinDistanceSquaredMagnitude { get; private set; }

    public void Initialize(TrackPath trackPath) => TrackPath = trackPath;

    public void CleanUp() => TrackPath = null;

    public void GeneratePathSegments(List<Vector3> pathPoints, float distanceBetweenPoints, TrackPath trackPath)
    {
        var unit = TrackConfig.GetSegmentDistancePerUnit();
        MinDistanceSquaredMagnitude = unit * unit;
        PathSegments.Clear();
        var count = MathF.Ceiling(pathPoints.Count * distanceBetweenPoints / unit);
        // A range of n points has n - 1 gaps, hence the 1 taken off; the minimum of 2 keeps the
        // step at 1 or more, so the loop moves on. With 101 points 0.5 apart and a unit of 5,
        // count is 11 and step 9, or 4.5 metres.
        var step = Math.Max((int)MathF.Ceiling(pathPoints.Count / count), 2) - 1;
        for (int start = 0, end; start < pathPoints.Count - 1; start = end)
        {
            // No segment has only the last gap.
            end = start + step >= pathPoints.Count - 2 ? pathPoints.Count - 1 : start + step;
            PathSegments.Add(CreatePathSegment(pathPoints, start, end, trackPath));
        }
        HasData = true;
    }

    /// <summary>Without a distance, that which segments have from each other.</summary>
    public bool IsPointWithinBounds(Vector3 localPosition, float overrideMinDistanceSquaredMagnitude = float.NaN)
    {
        // Both distances are squared, so a caller who means 3 metres passes 9.
        var furthest = float.IsNaN(overrideMinDistanceSquaredMagnitude) ? MinDistanceSquaredMagnitude : overrideMinDistanceSquaredMagnitude;
        foreach (var segment in PathSegments)
        {
            TempVector = localPosition - segment.MiddlePoint;
            // Measures to the middle point, not to the box, and ends at the first hit, which need
            // not be the nearest segment.
            if (TempVector.LengthSquared <= furthest)
            {
                return true;
            }
        }
        return false;
    }

    protected PathSegment CreatePathSegment(List<Vector3> pathPoints, int startIndex, int endIndex, TrackPath trackPath)
    {
        var (least, most) = (pathPoints[startIndex], pathPoints[startIndex]);
        for (var i = startIndex + 1; i <= endIndex; i++)
        {
            (least, most) = (Vector3.Min(least, pathPoints[i]), Vector3.Max(most, pathPoints[i]));
        }
        var padding = Vector3.One * TrackConfig.GetSegmentBoundsPadding();
        var middle = startIndex + (endIndex - startIndex) / 2;
        // An odd number of gaps has no point in its middle: from 0 to 9 it lies between points 4
        // and 5, while from 90 to 100 it is point 95.
        var middlePoint = (endIndex - startIndex) % 2 == 1 ? (pathPoints[middle] + pathPoints[middle + 1]) * 0.5f : pathPoints[middle];
        // Shares are counted in points, so they match shares of the length only where points are
        // evenly spaced.
        var (startRatio, endRatio) = ((float)startIndex / (pathPoints.Count - 1), (float)endIndex / (pathPoints.Count - 1));
        var segment = new PathSegment();
        segment.Initialize((least + most) * 0.5f, most - least + padding * 2, startIndex, endIndex, startRatio, endRatio, middlePoint,
            (pathPoints[endIndex] - middlePoint).Normalized,
            (trackPath.Transform.ToWorld(pathPoints[endIndex]) - trackPath.Transform.ToWorld(middlePoint)).Normalized,
            trackPath.GetUp(startRatio));
        return segment;
    }
}
