using Engine.Numbers;

namespace Engine.Device;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>The system took the finger away; nothing was meant by it.</summary>
    Canceled,
}

/// <summary>
/// The event of one finger in this frame. A finger gets the lowest free number, so the first finger and the mouse have 0.
/// Positions are in pixels from the bottom left; delta and time are counted from the last frame.
/// </summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta, float DeltaTime);
