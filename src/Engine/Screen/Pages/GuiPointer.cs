using Engine.Device;
using Engine.Numbers;

namespace Engine.Screen.Pages;

/// <summary>The mouse or the first finger, as developers' pages see it. In pixels from the bottom left.</summary>
internal sealed class GuiPointer
{
    public Vector2 Position { get; private set; }

    public Vector2 PressPosition { get; private set; }

    public Vector2 Delta { get; private set; }

    public bool IsDown { get; private set; }

    public bool IsPressed { get; private set; }

    public bool IsReleased { get; private set; }

    /// <summary>A control has already reacted to the press.</summary>
    public bool IsCaught { get; set; }

    public void Follow()
    {
        IsPressed = IsReleased = false;
        Delta = default;
        if (Input.Touches.Count == 0)
        {
            IsDown = false;
            Position = Input.MousePosition;
            return;
        }
        var touch = Input.Touches[0];
        (Position, Delta) = (touch.Position, touch.Delta);
        if (touch.Phase == TouchPhase.Began)
        {
            (IsPressed, IsCaught, PressPosition) = (true, false, Position);
        }
        IsReleased = touch.Phase == TouchPhase.Ended;
        IsDown = touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
    }
}
