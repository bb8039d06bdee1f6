
namespace Engine.Screen.Controls;

public enum FocusDirection
{
    Left,
    Up,
    Right,
    Down,
}

/// <summary>Hears when keys speak to it and when they don't any more.</summary>
public interface IFocusTarget
{
    void OnSelected();

    void OnDeselected();
}

/// <summary>Hears the key that says "yes" while it is selected.</summary>
public interface ISubmitTarget
{
    void OnSubmitted();
}

/// <summary>Handles the arrow keys while it is selected.</summary>
public interface IMoveTarget
{
    void OnMoved(FocusDirection direction);
}

public enum NavigationMode
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>To the nearest control in that direction.</summary>
    Automatic = 3,

    /// <summary>To the neighbours that are named.</summary>
    Explicit = 4,
}

/// <summary>The controls to which the arrow keys lead.</summary>
public record struct Navigation()
{
    public NavigationMode Mode = NavigationMode.Automatic;

    /// <summary>From the last one on to the first at the other end.</summary>
    public bool WrapsAround;

    public Selectable? Up;
    public Selectable? Down;
    public Selectable? Left;
    public Selectable? Right;
}
