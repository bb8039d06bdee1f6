using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Device;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>What one finger did. The mouse is finger 0. Places are pixels from the bottom left.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta, float DeltaTime, int TapCount);

/// <summary>Keys the game knows; letters and digits have the number of their capital letter.</summary>
public enum Key
{
    None = 0,
    Back = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    D0 = 48, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    A = 65, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Left = 256, Up, Right, Down, Home, End, PageUp, PageDown,
    Shift = 300, Control, Alt,
    F1 = 320, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>Touches and keys as they happened since the last frame, none of them lost.</summary>
public static class Input
{
    /// <summary>
    /// Everything fingers did since the last frame, in order: a quick tap shows up as its beginning and its end.
    /// </summary>
    public static IReadOnlyList<Touch> Touches => [];

    /// <summary>The fingers that are down now.</summary>
    public static int FingersDown => 0;

    public static Vector2 MousePosition { get; private set; }

    /// <summary>Since the last frame, in notches; up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>What was typed since the last frame.</summary>
    public static string TypedText { get; private set; } = "";

    public static bool IsDown(Key key) => false;

    public static bool WasPressed(Key key) => false;

    public static bool WasReleased(Key key) => false;

    internal static void Update()
    {
    }
}
