using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI.Navigation;

public static class NavigationExtensions
{
    /// <summary>Leads to the same neighbours, but not around the end.</summary>
    public static Engine.Screen.Controls.Navigation Clone(this Engine.Screen.Controls.Navigation self) => self with { WrapsAround = false };
}

/// <summary>Lets the keys move between all controls below this object.</summary>
public sealed class NavigationGroup : SceneComponent
{
    private Selectable[] _selectables = [];

    public Selectable[] Selectables => _selectables;

    public void UpdateChildSelectables() => _selectables = [.. GetComponentsInChildren<Selectable>(true)];

    /// <summary>Controls that no key should reach keep that.</summary>
    public void UpdateNavigationLinks()
    {
        UpdateChildSelectables();
        foreach (var control in _selectables)
        {
            if (control.Navigation.Mode != NavigationMode.None)
            {
                control.Navigation = new Engine.Screen.Controls.Navigation
                {
                    Mode = NavigationMode.Explicit,
                    Up = control.FindSelectableOnUp(_selectables),
                    Down = control.FindSelectableOnDown(_selectables),
                    Left = control.FindSelectableOnLeft(_selectables),
                    Right = control.FindSelectableOnRight(_selectables),
                };
            }
        }
    }

    protected override void OnCreated() => UpdateChildSelectables();
}
