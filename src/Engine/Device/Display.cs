using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Device;

/// <summary>A screen that the game draws on: the one that its window is on.</summary>
public sealed class Display
{
    private static readonly Display[] s_all = [new()];

    private Display()
    {
    }

    /// <summary>A screen was plugged in or taken away.</summary>
    public static event Action? Changed;

    public static Display Main => s_all[0];

    public static IReadOnlyList<Display> All => s_all;

    /// <summary>The size of the picture in pixels. The system may choose another size than the requested one.</summary>
    public Vector2Int RenderingSize
    {
        get => new(Window.Width, Window.Height);
        set => Window.Resize(value.X, value.Y);
    }

    public Vector2Int SystemSize => Window.ScreenSize;

    public bool IsActive => true;

    /// <summary>Called by the window, which hears it from the system.</summary>
    public static void RaiseChanged() => Guard.Raise(Changed);

    internal static void Reset() => Changed = null;
}
