namespace Roded.Sprites.AtlasBuilder;

/// <summary>Which point of a picture stands at its object's own place.</summary>
public enum RodedSpriteAnchor
{
    TopLeft = 0,
    TopCenter = 1,
    TopRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    BottomLeft = 6,
    BottomCenter = 7,
    BottomRight = 8,
    Custom = 9,
}
