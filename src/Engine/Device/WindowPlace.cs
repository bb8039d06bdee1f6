using System;
using System.Globalization;
using System.Linq;

namespace Engine.Device;

/// <summary>Where the window was and how large, in the system's own units, for the next start.</summary>
internal readonly record struct WindowPlace(int X, int Y, int Width, int Height, bool IsMaximized, bool IsFullscreen)
{
    private const string Key = "Window";

    // The window's share of the screen when it fills it no longer after the first start.
    private const float Share = 0.85f;
    private const float Shape = 16f / 9;

    /// <summary>Null when nothing sensible is known.</summary>
    public static WindowPlace? Load()
    {
        var numbers = Preferences.GetText(Key).Split(' ').Select(static word => int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : -1).ToArray();
        return numbers is [var x, var y, > 0 and var width, > 0 and var height, var isMaximized, var isFullscreen]
            ? new WindowPlace(x, y, width, height, isMaximized == 1, isFullscreen == 1)
            : null;
    }

    /// <summary>All of the screen, as a small child's mouse would soon be beside a window. That would be in the middle, and large.</summary>
    public static WindowPlace FirstOn(int x, int y, int width, int height)
    {
        var wide = (int)MathF.Min(width * Share, height * Share * Shape);
        var high = (int)(wide / Shape);
        return new WindowPlace(x + ((width - wide) / 2), y + ((height - high) / 2), wide, high, false, true);
    }

    /// <summary>The same on a screen that may have changed since: all of it can be reached.</summary>
    public WindowPlace MovedOnto(int x, int y, int width, int height)
    {
        var (wide, high) = (Math.Min(Width, width), Math.Min(Height, height));
        return this with { X = Math.Clamp(X, x, x + width - wide), Y = Math.Clamp(Y, y, y + height - high), Width = wide, Height = high };
    }

    public void Save()
        => Preferences.SetText(Key, string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {(IsMaximized ? 1 : 0)} {(IsFullscreen ? 1 : 0)}"));
}
