using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>The place of something on a canvas: a rectangle held by anchors in its parent's rectangle.</summary>
public sealed class RectTransform : Transform
{
    /// <summary>The corner of the parent, 0 to 1, that the left and bottom edges keep to.</summary>
    [Authored]
    public Vector2 AnchorMin { get; set; } = new(0.5f, 0.5f);

    /// <summary>The same for the right and top edges.</summary>
    [Authored]
    public Vector2 AnchorMax { get; set; } = new(0.5f, 0.5f);

    /// <summary>The point of the rectangle, 0 to 1, that it turns around and is placed by.</summary>
    [Authored]
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>From the anchors to the pivot.</summary>
    [Authored]
    public Vector2 AnchoredPosition { get; set; }

    /// <summary>The size beyond what the anchors span; the whole size where they meet.</summary>
    [Authored]
    public Vector2 SizeDelta { get; set; } = new(100, 100);

    /// <summary>In its own space, with the pivot at zero.</summary>
    public Rect Rect => new(-Vector2.Scale(Pivot, SizeDelta), SizeDelta);
}
