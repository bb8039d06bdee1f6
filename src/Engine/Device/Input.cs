using System.Collections.Generic;
using System.Text;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>Keys the game knows; letters and digits have the number of their capital letter.</summary>
public enum Key
{
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,

    /// <summary>Also the "back" key of phones, remotes and some keyboards.</summary>
    Escape = 27,
    Space = 32,
    D0 = 48, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    A = 65, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Left = 256, Up, Right, Down, Home, End, PageUp, PageDown,
    Shift = 300, Control, Alt,
    F1 = 320, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>
/// The fingers and keys in the current frame. Events between two frames wait in a queue. Each finger and key has one event
/// in a frame, so a very quick tap begins in one frame and ends in the next. The mouse counts as a finger while its button
/// is pressed.
/// </summary>
public static class Input
{
    // Where fingers come from. Those of a touch screen have the numbers the system gives them, from zero up.
    internal const long Mouse = -1;
    private const long MirroredMouse = -2;

    private static readonly List<Finger> s_fingers = [];
    private static readonly List<Touch> s_touches = [];
    private static readonly HashSet<object> s_oneFingerOwners = [];
    private static readonly Queue<(Key Key, bool IsDown)> s_keyChanges = [];
    private static readonly HashSet<Key> s_down = [];
    private static readonly HashSet<Key> s_pressed = [];
    private static readonly HashSet<Key> s_released = [];
    private static readonly StringBuilder s_typed = new();
    private static string s_text = "";
    private static bool s_isTextRead;
    private static Vector2 s_mouse;
    private static float s_wheel;
    private static bool s_isMouseDown;
    private static bool s_isMirrorKeyDown;

    /// <summary>One entry for each finger that is down or was let go in this frame, the one that came first in front.</summary>
    public static IReadOnlyList<Touch> Touches => s_touches;

    /// <summary>Where the mouse is, with its button down or not. In pixels from the bottom left.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Since the last frame, in notches; up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>
    /// The text that was typed since the last frame. The system takes letters only while somebody reads this in each frame: in some
    /// languages it lays a list of words over the game, which then gets the other keys too.
    /// </summary>
    public static string TypedText
    {
        get
        {
            s_isTextRead = true;
            return s_text;
        }
    }

    public static bool IsDown(Key key) => s_down.Contains(key);

    /// <summary>The key was pressed in this frame.</summary>
    public static bool WasPressed(Key key) => s_pressed.Contains(key);

    /// <summary>The key came up in this frame.</summary>
    public static bool WasReleased(Key key) => s_released.Contains(key);

    /// <summary>False while a screen wants one finger at a time. Others are passed over then, from their beginning to their end.</summary>
    public static bool IsMultiTouchEnabled => s_oneFingerOwners.Count == 0;

    /// <summary>Several may want it at once; it holds until each has taken it back.</summary>
    public static void SetOneFingerOnly(object owner, bool isWanted)
    {
        if (isWanted)
        {
            s_oneFingerOwners.Add(owner);
        }
        else
        {
            s_oneFingerOwners.Remove(owner);
        }
    }

    internal static void Update()
    {
        s_touches.Clear();
        s_fingers.RemoveAll(static finger => finger.IsGone);
        foreach (var finger in s_fingers)
        {
            s_touches.Add(finger.Step(Clock.RealTime));
        }

        s_pressed.Clear();
        s_released.Clear();
        while (s_keyChanges.TryPeek(out var change) && !s_pressed.Contains(change.Key) && !s_released.Contains(change.Key))
        {
            s_keyChanges.Dequeue();
            if (change.IsDown ? s_down.Add(change.Key) : s_down.Remove(change.Key))
            {
                (change.IsDown ? s_pressed : s_released).Add(change.Key);
            }
        }

        MousePosition = s_mouse;
        (Wheel, s_wheel) = (s_wheel, 0);
        s_text = s_typed.ToString();
        s_typed.Clear();
        Window.TakeText(s_isTextRead);
        s_isTextRead = false;
    }

    /// <summary>A finger goes down, moves or goes away. Its source tells it from the others.</summary>
    internal static void AddFinger(long source, TouchPhase phase, Vector2 position)
    {
        var finger = s_fingers.Find(one => one.Source == source && !one.IsGone);
        if (finger is null)
        {
            if (phase != TouchPhase.Began || (!IsMultiTouchEnabled && s_fingers.Exists(static one => one.IsDown)))
            {
                return;
            }
            finger = new Finger(source, FreeNumber());
            s_fingers.Add(finger);
        }
        finger.Add(phase, position);
    }

    internal static void MoveMouse(Vector2 position)
    {
        s_mouse = position;
        if (s_isMouseDown)
        {
            AddFinger(Mouse, TouchPhase.Moved, position);
            AddFinger(MirroredMouse, TouchPhase.Moved, Mirrored(position));
        }
    }

    internal static void SetMouseButton(bool isDown)
    {
        s_isMouseDown = isDown;
        AddFinger(Mouse, isDown ? TouchPhase.Began : TouchPhase.Ended, s_mouse);
        UpdateMirroredFinger();
    }

    internal static void SetKey(Key key, bool isDown)
    {
        s_keyChanges.Enqueue((key, isDown));
        if (key == Key.Control)
        {
            s_isMirrorKeyDown = isDown;
            UpdateMirroredFinger();
        }
    }

    internal static void TurnWheel(float notches) => s_wheel += notches;

    internal static void Type(string text) => s_typed.Append(text);

    internal static void Reset()
    {
        s_fingers.Clear();
        s_touches.Clear();
        s_oneFingerOwners.Clear();
        s_keyChanges.Clear();
        s_down.Clear();
        s_pressed.Clear();
        s_released.Clear();
        s_typed.Clear();
        s_mouse = MousePosition = default;
        s_wheel = Wheel = 0;
        s_isMouseDown = s_isMirrorKeyDown = s_isTextRead = false;
        s_text = "";
    }

    // With Control held the mouse is two fingers, on either side of the window's middle: enough to pinch and to turn.
    private static void UpdateMirroredFinger()
        => AddFinger(MirroredMouse, s_isMouseDown && s_isMirrorKeyDown ? TouchPhase.Began : TouchPhase.Ended, Mirrored(s_mouse));

    private static Vector2 Mirrored(Vector2 position) => new Vector2(Window.Width, Window.Height) - position;

    private static int FreeNumber()
    {
        var number = 0;
        while (s_fingers.Exists(finger => finger.Number == number && !finger.IsGone))
        {
            number++;
        }
        return number;
    }
}
