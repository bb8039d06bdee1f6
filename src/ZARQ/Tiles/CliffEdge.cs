using Engine.Numbers;

namespace Tiles;

/// <summary>The upper edge of a cliff, which stands so high at each of its ends.</summary>
public class CliffEdge : TileEdge
{
    public eTerrainType TopTerrain;
    public int StartNodeElevation;
    public int EndNodeElevation;

    /// <summary>Along the foot of the cliff.</summary>
    public Vector3Int GetBottomDirection => Direction with { Y = Direction.Y - EndNodeElevation + StartNodeElevation };
}
