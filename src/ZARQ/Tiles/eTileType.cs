namespace Tiles;

/// <summary>The shape of a cell: flat, cut along a diagonal into a higher and a lower half, or a slope of one step.</summary>
public enum eTileType
{
    REGULAR = 0,
    DIAGONAL = 1,
    RAMP = 2,
}
