using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>How the screen is held, how it may turn, and when it goes dark.</summary>
public static class ScreenControl
{
    /// <summary>Leaves it to the system when the screen goes dark.</summary>
    public const int SystemSetting = -2;

    public const int NeverSleep = -1;

    private static readonly HashSet<ScreenOrientation> s_allowed = [];
    private static int s_sleepTimeout = NeverSleep;

    /// <summary>A desktop's screen shows all of itself.</summary>
    public static IReadOnlyList<Rect> Cutouts => [];

    /// <summary>From 0 to 1. A desktop doesn't tell and counts as bright.</summary>
    public static float Brightness { get; set; } = 1;

    public static ScreenOrientation Orientation => Window.Height > Window.Width ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft;

    /// <summary>The requested orientation. A screen that can't be turned ignores it.</summary>
    public static ScreenOrientation WantedOrientation { get; set; } = ScreenOrientation.AutoRotation;

    /// <summary>Seconds without a touch, <see cref="NeverSleep"/> or <see cref="SystemSetting"/>.</summary>
    public static int SleepTimeout
    {
        get => s_sleepTimeout;
        set
        {
            s_sleepTimeout = value;
            // A desktop keeps its own time, so it can only be let or kept from it.
            Window.AllowDarkness(value != NeverSleep);
        }
    }

    /// <summary>Whether a screen that turns by itself may turn that way.</summary>
    public static bool MayTurnTo(ScreenOrientation orientation) => s_allowed.Contains(orientation);

    public static void AllowTurningTo(ScreenOrientation orientation, bool allows)
    {
        if (allows)
        {
            s_allowed.Add(orientation);
        }
        else
        {
            s_allowed.Remove(orientation);
        }
    }

    internal static void Reset()
    {
        Brightness = 1;
        WantedOrientation = ScreenOrientation.AutoRotation;
        s_sleepTimeout = NeverSleep;
        s_allowed.Clear();
        s_allowed.UnionWith(Enumerable.Range(1, 4).Select(static number => (ScreenOrientation)number));
    }
}
