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
/// What one finger did in this frame. Fingers have the lowest free number, so the first one, and the mouse, is 0.
/// Places are pixels from the bottom left, the delta is the way since the frame before and the time what passed meanwhile.
/// </summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta, float DeltaTime);
