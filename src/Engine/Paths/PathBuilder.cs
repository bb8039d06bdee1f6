using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Engine.Paths;

/// <summary>
/// Makes ground to walk on from the colliders that stand in a box: the content build uses it for whole worlds,
/// the game for small arenas.
/// </summary>
public sealed class PathBuilder
{
    // Room for many, since triggers are found as well and may hide an obstacle.
    private readonly Collider[] _found = new Collider[64];

    public float CellSize { get; set; } = 0.4f;

    /// <summary>The layers of walkable ground.</summary>
    public int GroundLayers { get; set; } = Layers.Mask("Terrain");

    /// <summary>The layers of obstacles; triggers never count.</summary>
    public int ObstacleLayers { get; set; } = Layers.Mask("Terrain", "Obstacles", "Default");

    public float AgentRadius { get; set; } = 0.4f;
    public float AgentHeight { get; set; } = 1.1f;
    public float HighestStep { get; set; } = 0.35f;

    /// <summary>In degrees.</summary>
    public float SteepestSlope { get; set; } = 45;

    /// <summary>Where one may go at all; everywhere unless it is set.</summary>
    public Predicate<Vector3>? IsAllowed { get; set; }

    public PathGrid Build(Bounds area) => Make(area, Survey(area).Last()!);

    /// <summary>Looks for ground row by row, so that it can be done over several frames. The last one gives the heights of all cells.</summary>
    internal IEnumerable<IReadOnlyList<float>[]?> Survey(Bounds area)
    {
        var (width, depth) = SizeOf(area);
        var heights = new IReadOnlyList<float>[width * depth];
        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                var top = new Vector3(area.Min.X + (x + 0.5f) * CellSize, area.Max.Y, area.Min.Z + (z + 0.5f) * CellSize);
                heights[z * width + x] = IsAllowed?.Invoke(top) == false ? [] : FindPlaces(top, area.Size.Y);
            }
            yield return z < depth - 1 ? null : heights;
        }
    }

    /// <summary>Finds out which of these places can be reached from each other. On any thread.</summary>
    internal PathGrid Make(Bounds area, IReadOnlyList<float>[] heights)
    {
        var (width, depth) = SizeOf(area);
        return new PathGrid(area.Min, CellSize, width, depth, heights, HighestStep, AgentRadius);
    }

    private (int Width, int Depth) SizeOf(Bounds area)
        => (Math.Max(1, (int)MathF.Ceiling(area.Size.X / CellSize)), Math.Max(1, (int)MathF.Ceiling(area.Size.Z / CellSize)));

    private List<float> FindPlaces(Vector3 top, float depth)
    {
        var places = new List<float>();
        var flattest = MathF.Cos(SteepestSlope * Maths.RadiansPerDegree);
        var (from, ceiling) = (top, float.PositiveInfinity);
        while (from.Y > top.Y - depth && Queries.Ray(new Ray(from, Vector3.Down), out var hit, depth, GroundLayers))
        {
            if (!hit.Collider.IsTrigger)
            {
                // There has to be enough room to stand, for instance below a bridge.
                if (ceiling - hit.Point.Y >= AgentHeight && hit.Normal.Y >= flattest && hit.Point.Y >= top.Y - depth && IsFree(hit.Point))
                {
                    places.Add(hit.Point.Y);
                }
                ceiling = hit.Point.Y;
            }
            from.Y = hit.Point.Y - 0.05f;
        }
        return places;
    }

    private bool IsFree(Vector3 ground)
    {
        var half = new Vector3(CellSize / 2, (AgentHeight - HighestStep) / 2, CellSize / 2);
        var count = Queries.OverlapBox(ground + Vector3.Up * (HighestStep + half.Y), half, Quaternion.Identity, _found, ObstacleLayers);
        for (var i = 0; i < count; i++)
        {
            if (!_found[i].IsTrigger)
            {
                return false;
            }
        }
        return true;
    }
}
