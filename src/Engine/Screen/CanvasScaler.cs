using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>Gives a canvas the same height in units on every screen, so that buttons are as large for thumbs everywhere.</summary>
public class CanvasScaler : CanvasComponent
{
    /// <summary>At least this much is always to be seen; wide screens show more on the sides.</summary>
    [Authored]
    public Vector2 ReferenceSize { get; set; } = new(1024, 768);

    /// <summary>Keeps off the parts of the screen where a notch or rounded corners would hide something.</summary>
    [Authored]
    public bool KeepsToSafeArea { get; set; }

    /// <summary>Pixels for one unit.</summary>
    internal float ScaleIn(Vector2 pixels)
        => MathF.Max(1e-3f, MathF.Min(pixels.X / MathF.Max(1, ReferenceSize.X), pixels.Y / MathF.Max(1, ReferenceSize.Y)));
}
