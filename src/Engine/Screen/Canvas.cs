using Engine.Drawing;
using Engine.Objects;

namespace Engine.Screen;

public enum CanvasMode
{
    /// <summary>Over everything, in the size of the window.</summary>
    Overlay,

    /// <summary>Fills the view of a camera at a distance before it.</summary>
    Camera,

    /// <summary>Stands in the world like anything else.</summary>
    World,
}

/// <summary>Holds the flat parts of the interface and draws them in hierarchy order.</summary>
public sealed class Canvas : SceneComponent
{
    [Authored]
    public CanvasMode Mode { get; set; }

    [Authored]
    public Camera? Camera { get; set; }

    /// <summary>Higher ones lie on top.</summary>
    [Authored]
    public int Order { get; set; }

    /// <summary>Lays everything out now instead of at the end of the frame.</summary>
    public static void ForceLayout()
    {
    }

    internal static void UpdateAll()
    {
    }
}
