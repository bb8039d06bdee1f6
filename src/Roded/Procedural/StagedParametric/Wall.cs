namespace Roded.Procedural.StagedParametric;

/// <summary>One layer of the wall between a tile and a lower one, or the world's border.</summary>
public class Wall
{
    public int CeilingHeight;
    public string CeilingType;

    /// <summary>Of the lower neighbour; 0 at the border.</summary>
    public int FloorHeight;
    public string FloorType;

    /// <summary>Which layer it is, counted from the floor.</summary>
    public int Height;

    /// <summary>The name of its <see cref="WallDefinition"/>.</summary>
    public string Type;
}
