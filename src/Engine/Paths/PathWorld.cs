using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

public enum PathResult
{
    None,
    Partial,
    Complete,
}

/// <summary>Ground to walk on, made once for a whole world by the content build, or at run time for a small arena.</summary>
public sealed class PathSurface : SceneComponent
{
    /// <summary>Builds it anew from the colliders below this object.</summary>
    public void Build()
    {
    }
}

/// <summary>Cuts the finished ground while it is switched on.</summary>
public sealed class PathObstacle : SceneComponent
{
    [Authored]
    public Vector3 Center { get; set; }

    [Authored]
    public Vector3 Size { get; set; } = Vector3.One;
}

/// <summary>Finds ways over the ground that is there now.</summary>
public static class PathWorld
{
    /// <summary>Fills in the corners, start and end included.</summary>
    public static PathResult Find(Vector3 from, Vector3 to, List<Vector3> corners) => PathResult.None;

    /// <summary>The nearest walkable point within a distance.</summary>
    public static bool Nearest(Vector3 point, float furthest, out Vector3 nearest)
    {
        nearest = point;
        return false;
    }

    /// <summary>Whether an edge of the ground lies between two walkable points, and where.</summary>
    public static bool IsBlocked(Vector3 from, Vector3 to, out Vector3 edge)
    {
        edge = to;
        return false;
    }

    internal static void Update()
    {
    }
}
