namespace Tiles;

/// <summary>A place at which one blend follows another.</summary>
public class DoubleBlend
{
    public TerrainTileEdge StartingTileEdge;
    public TerrainTileEdge EndingTileEdge;
    public float EndingU;
}
