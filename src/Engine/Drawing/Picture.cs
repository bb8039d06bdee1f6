using System.Collections.Generic;

namespace Engine.Drawing;

/// <summary>Draws the frame: all cameras in their order, then the interface.</summary>
public static class Picture
{
    /// <summary>Flat things to draw in every frame. They add and remove themselves.</summary>
    public static List<IFlatSource> FlatSources { get; } = [];

    internal static void Draw()
    {
    }

    /// <summary>The picture of the last frame as it stands in the window, for stills; null without a window.</summary>
    public static Texture? Capture() => null;
}
