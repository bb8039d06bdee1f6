using Engine.Numbers;

namespace Engine.Device;

/// <summary>A pen that the screen feels, as the window tells it. Everything is 0 while none is near.</summary>
public static class Pen
{
    /// <summary>In pixels from the bottom left.</summary>
    public static Vector2 Position { get; set; }

    public static float Pressure { get; set; }

    /// <summary>How far it leans to the right and towards the player, in degrees.</summary>
    public static Vector2 Lean { get; set; }

    public static void Reset() => (Position, Pressure, Lean) = (default, 0, default);
}
