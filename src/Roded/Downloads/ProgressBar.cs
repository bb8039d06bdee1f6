using Engine.Numbers;
using Engine.Screen.Letters;
using Engine.Screen.Pages;

namespace Roded.Downloads;

/// <summary>A row of the developers' window that fills from the left.</summary>
internal static class ProgressBar
{
    private const float Height = 26;

    private static readonly Color s_fill = new(0.15f, 0.4f, 0.9f);
    private static readonly GuiStyle s_text = new() { Alignment = TextAlignment.Middle, FontSize = 16 };

    /// <param name="ratio">0 to 1.</param>
    public static void Draw(float ratio, string text)
    {
        var row = Gui.Room(Height);
        Gui.Block(row, Color.Black);
        Gui.Block(new Rect(row.X, row.Y, row.Width * Maths.Clamp01(ratio), row.Height), s_fill);
        Gui.Label(row, text, s_text);
    }
}
