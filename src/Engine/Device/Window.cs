using System;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>The one window of the game, or a silent stand-in of the same size when it runs without one.</summary>
public static class Window
{
    private static INativeWindow s_window = new SilentWindow(1280, 720);

    /// <summary>In pixels.</summary>
    public static int Width => s_window.Width;

    public static int Height => s_window.Height;

    /// <summary>The part of it that no notch or rounded corner hides, in pixels from the bottom left.</summary>
    public static Rect SafeArea => s_window.SafeArea;

    public static float Aspect => (float)Width / Height;

    /// <summary>The graphics context, from the start of the game to its end. Null without a window, as nothing is drawn then.</summary>
    public static IGraphicsContext? Graphics => s_window.Graphics;

    public static bool IsFullscreen
    {
        get => s_window.IsFullscreen;
        set => s_window.IsFullscreen = value;
    }

    /// <summary>Of the whole screen that the window is on, in pixels.</summary>
    public static Vector2Int ScreenSize => s_window.ScreenSize;

    /// <summary>Dots an inch; 0 when nobody knows.</summary>
    public static float Dpi => s_window.Dpi;

    /// <summary>Asks for another size in pixels. The system may give a different one, and takes its time.</summary>
    public static void Resize(int width, int height) => s_window.Resize(Math.Max(width, 1), Math.Max(height, 1));

    internal static void AllowDarkness(bool allows) => s_window.AllowDarkness(allows);

    internal static void TakeText(bool takes) => s_window.TakeText(takes);

    internal static void PickPicture(Action<string?> then) => s_window.PickPicture(then);

    internal static void Open(AppOptions options)
    {
        s_window = options.HasWindow ? new SdlWindow(options) : new SilentWindow(options.Width, options.Height);
        if (options.KeepsWindowPlace)
        {
            App.WriteLast(static () => s_window.RememberPlace());
        }
        if (options is { HasWindow: true, IsOffscreen: false, HasFixedClock: false })
        {
            SecondStart.Listen();
        }
    }

    internal static void SetIcon(ReadOnlySpan<Color32> pixels, int width) => s_window.SetIcon(pixels, width);

    internal static void TakeEvents(int waitMilliseconds = 0)
    {
        s_window.TakeEvents(waitMilliseconds);
        // A game that is about to end leaves the next one to whoever asks.
        if (!App.QuitRequested && SecondStart.TakeQuestion())
        {
            s_window.Raise();
        }
    }

    /// <summary>The size stays known.</summary>
    internal static void Close()
    {
        SecondStart.Stop();
        var window = s_window;
        s_window = new SilentWindow(window.Width, window.Height);
        window.Dispose();
    }
}
