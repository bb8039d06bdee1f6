using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>Flat outlines in the object's x and y, for point and circle tests. An outline inside another cuts a hole.</summary>
public sealed class PolygonCollider : SceneComponent
{
    [Authored]
    public List<List<Vector2>> Paths { get; set; } = [];

    /// <summary>Around all outlines, in the plane of the world's x and y.</summary>
    public Rect Bounds
    {
        get
        {
            Vector2 min = new(float.PositiveInfinity, float.PositiveInfinity), max = -min;
            foreach (var path in Paths)
            {
                foreach (var point in path)
                {
                    Vector2 world = Transform.ToWorld(point);
                    min = Vector2.Min(min, world);
                    max = Vector2.Max(max, world);
                }
            }
            return min.X <= max.X ? Rect.FromCorners(min, max) : new Rect(Transform.Position, Vector2.Zero);
        }
    }

    public bool Contains(Vector2 worldPoint)
    {
        Vector2 point = Transform.ToLocal(new Vector3(worldPoint.X, worldPoint.Y, Transform.Position.Z));
        var isInside = false;
        foreach (var path in Paths)
        {
            for (int i = 0, j = path.Count - 1; i < path.Count; j = i++)
            {
                Vector2 a = path[i], b = path[j];
                if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                {
                    isInside = !isInside;
                }
            }
        }
        return isInside;
    }

    /// <summary>The nearest point of the area; a point inside is its own.</summary>
    public Vector2 ClosestPoint(Vector2 worldPoint)
    {
        if (Contains(worldPoint))
        {
            return worldPoint;
        }
        Vector2 nearest = worldPoint;
        var best = float.PositiveInfinity;
        foreach (var path in Paths)
        {
            for (int i = 0, j = path.Count - 1; i < path.Count; j = i++)
            {
                Vector2 from = Transform.ToWorld(path[j]), to = Transform.ToWorld(path[i]);
                Vector2 candidate = RoundShapes.NearestOnLine((Vector3)from, (Vector3)to, (Vector3)worldPoint);
                var distance = (candidate - worldPoint).LengthSquared;
                if (distance < best)
                {
                    best = distance;
                    nearest = candidate;
                }
            }
        }
        return nearest;
    }
}
