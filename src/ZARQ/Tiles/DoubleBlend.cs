namespace Tiles;

/// <summary>Where two blends follow each other.</summary>
public class DoubleBlend
{
    public TerrainTileEdge StartingTileEdge;
    public TerrainTileEdge EndingTileEdge;
    public float EndingU;
}
