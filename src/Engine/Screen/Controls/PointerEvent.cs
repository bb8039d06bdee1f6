using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>The current state of a finger or the mouse on the interface. Code that presses a control makes its own event.</summary>
public sealed class PointerEvent
{
    /// <summary>The mouse, with its button down or not.</summary>
    public const int Mouse = -1;

    public int Finger { get; init; }

    /// <summary>In pixels from the bottom left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Since the last frame.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>The position at which the finger went down.</summary>
    public Vector2 PressPosition { get; set; }

    /// <summary>The topmost thing under it that catches touches.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>The finger has moved further than a tap allows, and drags a control. No click follows.</summary>
    public bool IsDragging { get; set; }
}

/// <summary>Hears when a pointer comes and goes, over itself or anything below it.</summary>
public interface IPointerHover
{
    void OnPointerEntered(PointerEvent pointer);

    void OnPointerLeft(PointerEvent pointer);
}

/// <summary>Hears when it is pressed and let go. Of an object and its parents the first one that listens does.</summary>
public interface IPointerPress
{
    void OnPointerDown(PointerEvent pointer);

    /// <summary>Wherever the pointer is by then; before the click.</summary>
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Hears when it was pressed and let go without a drag between.</summary>
public interface IPointerClick
{
    void OnPointerClicked(PointerEvent pointer);
}

/// <summary>Is moved by a pointer that went down on it or on something below it.</summary>
public interface IPointerDrag
{
    void OnDragStarted(PointerEvent pointer);

    void OnDragged(PointerEvent pointer);

    void OnDragEnded(PointerEvent pointer);
}

/// <summary>Hears the mouse wheel over it; up is positive.</summary>
public interface IPointerWheel
{
    void OnWheelTurned(PointerEvent pointer, float notches);
}
