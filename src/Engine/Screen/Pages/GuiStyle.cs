using Engine.Numbers;
using Engine.Screen.Letters;

namespace Engine.Screen.Pages;

/// <summary>How a thing on a developer's page looks. Change a copy: style with { FontSize = 20 }.</summary>
public sealed record GuiStyle
{
    public int FontSize { get; init; } = 15;
    public bool WrapsWords { get; init; }
    public TextAlignment Alignment { get; init; } = TextAlignment.Left;
    public Color TextColor { get; init; } = Color.White;

    /// <summary>Behind the text; see-through for none.</summary>
    public Color Background { get; init; }

    /// <summary>The background while the control is pressed.</summary>
    public Color PressedBackground { get; init; }

    /// <summary>Around the text, in units of the page.</summary>
    public float Padding { get; init; } = 4;

    /// <summary>Grows with the room there is, not only sideways.</summary>
    public bool StretchesHeight { get; init; }
}

/// <summary>The styles of things that name none.</summary>
public sealed class GuiSkin
{
    public GuiStyle Label { get; set; } = new();

    public GuiStyle Button { get; set; } = new()
    {
        Alignment = TextAlignment.Middle,
        Background = new Color(0.17f, 0.22f, 0.32f, 0.92f),
        PressedBackground = new Color(0.12f, 0.55f, 0.62f, 0.95f),
        Padding = 7,
    };

    public GuiStyle Field { get; set; } = new() { Background = new Color(1, 1, 1, 0.12f), PressedBackground = new Color(1, 1, 1, 0.28f), Padding = 7 };

    public GuiStyle Box { get; set; } = new() { Background = new Color(0, 0, 0, 0.35f) };

    public GuiStyle Window { get; set; } = new() { Background = new Color(0.08f, 0.1f, 0.16f, 0.9f), Alignment = TextAlignment.Top, Padding = 8 };
}
