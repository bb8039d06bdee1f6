using System.Globalization;
using Engine;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>The time of the frame in a corner, whether the window is open or not.</summary>
internal sealed class FPSDisplay
{
    private static readonly GuiStyle s_text = new() { FontSize = 14 };
    private static readonly GuiStyle s_textOnGround = s_text with { Background = new Color(0, 0, 0, 0.6f) };

    public bool IsShown { get; set; }

    public bool HasBackground { get; set; }

    public static string TextOf(float frameSeconds) => string.Format(CultureInfo.InvariantCulture, "{0:0.0}ms {1:0.}fps", frameSeconds * 1000, 1 / frameSeconds);

    public void Draw()
    {
        if (IsShown && Clock.UnscaledDelta > 0)
        {
            // Beside the frame rate that development builds show, and above the window.
            Gui.Label(new Rect(250, 6, 130, 26), TextOf(Clock.UnscaledDelta), HasBackground ? s_textOnGround : s_text);
        }
    }
}
