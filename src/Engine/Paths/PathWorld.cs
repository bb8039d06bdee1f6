using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

public enum PathResult
{
    /// <summary>No way at all.</summary>
    None,

    /// <summary>The path leads as near to the destination as possible.</summary>
    Partial,

    Complete,
}

/// <summary>Finds ways over the ground that is there now.</summary>
public static class PathWorld
{
    // In metres: ground that is shut in counts as so much further away.
    private const float ShutIn = 1;

    // Places under an obstacle; houses have more, and never move.
    private const int LongestKept = 500;

    private static readonly List<PathSurface> s_surfaces = [];

    // Surfaces that are still being added: obstacles are entered there already, but no way leads over them yet.
    private static readonly List<PathSurface> s_coming = [];
    private static readonly List<PathObstacle> s_obstacles = [];
    private static readonly List<PathObstacle> s_changed = [];
    private static readonly List<(PathGrid, List<int>)> s_before = [];
    private static readonly Stack<List<int>> s_lists = new();
    private static readonly PathFinder s_finder = new();

    internal static PathCrowd Agents { get; } = new();

    /// <summary>Rises when ground is added or removed.</summary>
    internal static int GroundVersion { get; private set; }

    internal static bool HasSeveralSurfaces => s_surfaces.Count > 1;

    /// <summary>Fills in the corners, start and end included.</summary>
    /// <param name="radius">That of the agent who is to take the way: not every gap is wide enough.</param>
    public static PathResult Find(Vector3 from, Vector3 to, List<Vector3> corners, float radius = 0)
    {
        corners.Clear();
        return GridAt(from, 3, out _, radius) is { } grid ? s_finder.Find(grid, from, to, corners) : PathResult.None;
    }

    /// <summary>The nearest walkable point within a distance.</summary>
    public static bool Nearest(Vector3 point, float furthest, out Vector3 nearest)
    {
        nearest = point;
        if (GridAt(point, furthest, out var node) is not { } grid)
        {
            return false;
        }
        nearest = PathFinder.Inside(grid, node, point);
        return true;
    }

    /// <summary>Whether an edge of the ground lies between two walkable points, and where.</summary>
    public static bool IsBlocked(Vector3 from, Vector3 to, out Vector3 edge)
    {
        edge = from;
        if (GridAt(from, 3, out var node) is not { } grid)
        {
            return true;
        }
        return !grid.Walk(node, PathFinder.Inside(grid, node, from), to, out var last, out edge)
            || MathF.Abs(grid.HeightAt(last, to) - to.Y) > 2;
    }

    internal static PathResult Find(PathGrid grid, Vector3 from, Vector3 to, List<Vector3> corners) => s_finder.Find(grid, from, to, corners);

    /// <summary>
    /// Finds the nearest ground to a point, and its nearest place. If there are several grounds, the one for the size of the
    /// agent is used, unless the agent stands too near to a wall or is shut in there.
    /// </summary>
    internal static PathGrid? GridAt(Vector3 point, float furthest, out int node, float radius = 0)
    {
        Refresh();
        PathGrid? best = null;
        var bestDistance = float.PositiveInfinity;
        node = PathGrid.None;
        foreach (var surface in s_surfaces)
        {
            if (!Alive(surface.Grid) || surface.Grid.Nearest(point, furthest) is not (var found and not PathGrid.None))
            {
                continue;
            }
            var distance = s_surfaces.Count == 1 ? 0 : Vector3.Distance(PathFinder.Inside(surface.Grid, found, point), point)
                + MathF.Abs(surface.AgentRadius - radius) * 0.3f + (surface.Grid.IsShutIn(found) ? ShutIn : 0);
            if (distance < bestDistance)
            {
                (best, bestDistance, node) = (surface.Grid, distance, found);
            }
        }
        return best;
    }

    internal static void Add(PathSurface surface)
    {
        if (Alive(surface.Grid) && !s_surfaces.Contains(surface))
        {
            s_surfaces.Add(surface);
            s_finder.MakeRoom(surface.Grid);
            ChangeAllObstacles();
        }
    }

    /// <summary>The same for large ground over several frames. Nobody finds a way over it until all that stands there is known.</summary>
    internal static void AddInSteps(PathSurface surface)
    {
        // With all obstacles up to date, only those that move meanwhile are left to be entered.
        Refresh();
        s_coming.Add(surface);
        var standing = new Queue<PathObstacle>(s_obstacles);
        Loading.DoInSteps(() =>
        {
            if (!s_coming.Contains(surface) || !Alive(surface.Grid))
            {
                return true;
            }
            if (standing.TryDequeue(out var obstacle))
            {
                if (obstacle is { IsChanged: false, IsActiveAndEnabled: true } && !obstacle.Blocked.Exists(blocked => blocked.Grid == surface.Grid))
                {
                    Block(surface, obstacle, BoxOf(obstacle));
                }
                return false;
            }
            if (surface.Grid.Changes.HasNews)
            {
                surface.Grid.Changes.Refresh();
                return false;
            }
            s_coming.Remove(surface);
            s_surfaces.Add(surface);
            s_finder.MakeRoom(surface.Grid);
            GroundVersion++;
            return true;
        });
    }

    internal static void Remove(PathSurface surface)
    {
        if (s_surfaces.Remove(surface) | s_coming.Remove(surface))
        {
            ChangeAllObstacles();
        }
    }

    internal static void Add(PathObstacle obstacle)
    {
        s_obstacles.Add(obstacle);
        OnChanged(obstacle);
    }

    internal static void OnChanged(PathObstacle obstacle)
    {
        if (!obstacle.IsChanged)
        {
            obstacle.IsChanged = true;
            s_changed.Add(obstacle);
        }
    }

    internal static void Remove(PathObstacle obstacle)
    {
        s_obstacles.Remove(obstacle);
        Unblock(obstacle.Blocked);
    }

    internal static void Update()
    {
        Agents.Sort();
        if (Agents.Moving.Count == 0)
        {
            return;
        }
        Refresh();
        for (var i = 0; i < Agents.Moving.Count; i++)
        {
            var agent = Agents.Moving[i];
            if (!Frame.GamePause.Holds(agent.SceneObject))
            {
                Guard.Run(agent, static a => a.Move(Clock.Delta));
            }
        }
        Agents.LetStand();
    }

    internal static void Reset()
    {
        s_surfaces.Clear();
        s_coming.Clear();
        s_obstacles.Clear();
        s_changed.Clear();
        Agents.Clear();
    }

    private static void ChangeAllObstacles()
    {
        GroundVersion++;
        s_obstacles.ForEach(OnChanged);
    }

    private static void Refresh()
    {
        foreach (var obstacle in s_changed)
        {
            obstacle.IsChanged = false;
            if (!obstacle.IsActiveAndEnabled)
            {
                continue;
            }
            // Places that the obstacle covers before and after its move aren't opened in between, so no agent searches a new path.
            s_before.AddRange(obstacle.Blocked);
            obstacle.Blocked.Clear();
            var box = BoxOf(obstacle);
            foreach (var surface in s_surfaces)
            {
                Block(surface, obstacle, box);
            }
            foreach (var surface in s_coming)
            {
                Block(surface, obstacle, box);
            }
            Unblock(s_before);
        }
        s_changed.Clear();
    }

    // Reading its place lets it tell of the next move.
    private static Matrix BoxOf(PathObstacle obstacle) => obstacle.Transform.World * Matrix.Place(obstacle.Center, Quaternion.Identity, Vector3.One);

    private static void Block(PathSurface surface, PathObstacle obstacle, Matrix box)
    {
        if (Alive(surface.Grid))
        {
            var places = s_lists.TryPop(out var list) ? list : [];
            surface.Grid.Block(box, obstacle.Size * 0.5f, surface.ObstacleMargin, places);
            if (places.Count > 0)
            {
                obstacle.Blocked.Add((surface.Grid, places));
            }
            else
            {
                GiveBack(places);
            }
        }
    }

    private static void Unblock(List<(PathGrid, List<int>)> blocked)
    {
        foreach (var (grid, places) in blocked)
        {
            grid.Unblock(places);
            GiveBack(places);
        }
        blocked.Clear();
    }

    // Each would come to an obstacle as large as a house in time, and stay that long.
    private static void GiveBack(List<int> places)
    {
        if (places.Capacity <= LongestKept)
        {
            s_lists.Push(places);
        }
    }
}
