/*
 * Collects the selectable controls below this object and links each to its nearest neighbour in
 * four directions. The searches of SelectableExtensions choose the neighbours from the collected
 * list. The links are a snapshot, so UpdateNavigationLinks has to run again after controls are
 * added, removed or moved.
 */
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI.Navigation;

/// <summary>Lets the keys move between all controls below this object.</summary>
public sealed class NavigationGroup : SceneComponent
{
    private Selectable[] _selectables = [];

    public Selectable[] Selectables => _selectables;

    /// <summary>
    /// Takes inactive controls too; the neighbour search skips those by itself.
    /// </summary>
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
