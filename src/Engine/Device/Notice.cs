using static SDL.SDL3;

namespace Engine.Device;

/// <summary>A small window of the system with a few words, for when the game has none.</summary>
public static unsafe class Notice
{
    /// <summary>Waits until it is closed. False where there is no screen.</summary>
    public static bool Show(string title, string text) => SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
}
