using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Tiles;

/// <summary>Some ground in one plane: its outline, clockwise from above, and its holes.</summary>
public class TerrainMeshData
{
    public List<TerrainEdge> Edges = [];
    public List<List<TerrainEdge>> Holes = [];

    /// <summary>The colour of the outline in development tools.</summary>
    public Color GizmoColor = new(SharedRandom.Value, SharedRandom.Value, SharedRandom.Value);

    /// <summary>No mesh could be made of it.</summary>
    public bool Failed;

    /// <summary>The corners of an outline, each once.</summary>
    public static List<Vector3> GetPoints(List<TerrainEdge> edges) => edges.Count == 0 ? [] : [edges[0].A, .. edges.SkipLast(1).Select(static edge => edge.B)];
}
