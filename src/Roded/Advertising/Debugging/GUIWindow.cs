using System;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Touches;
using Window = Engine.Device.Window;

namespace Roded.Advertising.Debugging;

/// <summary>A dimmed window over the game. While the pointer is in it, the game feels no touches.</summary>
public abstract class GUIWindow : DeveloperPage
{
    private const float FONT_SCALE = 40;
    private const float ScreenShare = 1.3f;
    private const float Top = 100;

    private static readonly Color s_background = new(0, 0, 0, 0.7f);

    private static Rect m_ConsoleWindowRect;

    /// <summary>The window is there.</summary>
    public static bool ShowGUIConsole { get; protected set; }

    private static float CONSOLE_WINDOW_W => Window.Width / ScreenShare;

    private static float CONSOLE_WINDOW_H => Window.Height / ScreenShare;

    protected static int m_FontSize => (int)(Math.Min(Window.Width, Window.Height) / FONT_SCALE);

    protected override void OnGui()
    {
        if (!ShowGUIConsole)
        {
            EnableTouches();
            return;
        }
        if (m_ConsoleWindowRect.Contains(Gui.Pointer))
        {
            DisableTouches();
        }
        else
        {
            EnableTouches();
        }
        Gui.Window(0, m_ConsoleWindowRect, "", DrawConsoleWindow);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_ConsoleWindowRect = new Rect((Window.Width - CONSOLE_WINDOW_W) / 2, Top, CONSOLE_WINDOW_W, CONSOLE_WINDOW_H);
    }

    protected override void OnDestroyed()
    {
        EnableTouches();
        base.OnDestroyed();
    }

    protected virtual void DrawConsoleWindow(int id) => Gui.Block(new Rect(0, 0, m_ConsoleWindowRect.Width, m_ConsoleWindowRect.Height), s_background);

    protected virtual void EnableTouches() => TouchManager.Existing?.TouchesOff.Set(this, false);

    protected virtual void DisableTouches() => TouchManager.Existing?.TouchesOff.Set(this, true);
}
