using System.Text.RegularExpressions;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>A small window of the system with a few words, for when the game has none.</summary>
public static unsafe class Notice
{
    /// <summary>Waits until it is closed. False where there is no screen.</summary>
    public static bool Show(string title, string text) => SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, BreakLines(text), null);

    // Not every system does it, and a long line would leave the screen at both ends.
    private static string BreakLines(string text) => Regex.Replace(text, @"(?m)(.{1,70})( +|$\n?)", "$1\n").TrimEnd();
}
