namespace Tiles;

/// <summary>Sides and corners of a cell, clockwise from north.</summary>
public enum eNeighbour
{
    Middle = -1,
    North = 0,
    NorthEast = 1,
    East = 2,
    SouthEast = 3,
    South = 4,
    SouthWest = 5,
    West = 6,
    NorthWest = 7,
    NumNeighbours = 8,
}
