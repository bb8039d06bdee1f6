using Engine.Numbers;

namespace Tiles;

/// <summary>A part of the outline of a terrain. The terrain is on its right, the neighbour on its left.</summary>
public class TerrainEdge : MeshEdge
{
    public int TerrainType;

    /// <summary>-1 where nothing joins it.</summary>
    public int NeighbourTerrainType = -1;

    /// <summary>The normal of the terrain's plane.</summary>
    public Vector3 Normal;

    /// <summary>Into the ground.</summary>
    public Vector3 Right => Vector3.Cross(Normal, Forward).Normalized;

    /// <summary>Whether the ground goes on beyond it as if there were no edge.</summary>
    public bool SeamlessWith(TerrainEdge other) => other is not null && other.TerrainType == TerrainType && AreEqual(other.Normal, Normal) && IsReverseOf(other);

    public new bool IsSameDirectionAs(MeshEdge other)
        => base.IsSameDirectionAs(other) && other is TerrainEdge edge && edge.NeighbourTerrainType == NeighbourTerrainType;
}
