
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

/// <summary>Decides what an arrow key does while it is selected.</summary>
public interface IMoveTarget
{
    void OnMoved(FocusDirection direction);
}

public enum NavigationMode
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>To whatever stands nearest in that direction.</summary>
    Automatic = 3,

    /// <summary>To the neighbours that are named.</summary>
    Explicit = 4,
}

/// <summary>Where arrow keys lead from a control.</summary>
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
