using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>Something to see on a canvas.</summary>
public abstract class Graphic : SceneComponent
{
    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>Catches touches over its rectangle.</summary>
    [Authored]
    public bool IsTouchTarget { get; set; } = true;

    [Authored]
    public Material? Material { get; set; }
}

/// <summary>A picture on a canvas.</summary>
public class Image : Graphic
{
    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public bool KeepsAspect { get; set; }
}

public enum TextAlignment
{
    TopLeft, Top, TopRight,
    Left, Middle, Right,
    BottomLeft, Bottom, BottomRight,
}

/// <summary>Letters on a canvas.</summary>
public class TextGraphic : Graphic
{
    [Authored]
    public virtual string Text { get; set; } = "";

    [Authored]
    public Font? Font { get; set; }

    [Authored]
    public float FontSize { get; set; } = 32;

    [Authored]
    public TextAlignment Alignment { get; set; } = TextAlignment.Middle;
}

/// <summary>The shapes of letters, sharp at every size. Signs it lacks come from the system's fonts.</summary>
public sealed class Font : EngineObject
{
    public string Name { get; set; } = "";
}

/// <summary>Letters that stand in the world. Its bounds are right the moment the text is set.</summary>
public sealed class WorldText : Renderer
{
    [Authored]
    public string Text { get; set; } = "";

    [Authored]
    public Font? Font { get; set; }

    /// <summary>The height of a capital letter, in world units.</summary>
    [Authored]
    public float CharacterSize { get; set; } = 1;

    [Authored]
    public Color Color { get; set; } = Color.White;

    [Authored]
    public TextAlignment Alignment { get; set; } = TextAlignment.Middle;
}
