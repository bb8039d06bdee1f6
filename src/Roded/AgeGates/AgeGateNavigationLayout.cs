/*
 * Links the active groups of controls with the close button, so that keys can reach it from a
 * question and go back.
 */
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Navigation;

namespace Roded.AgeGates;

/// <summary>Leads the keys from every question to the button that closes the gate.</summary>
public sealed class AgeGateNavigationLayout : NavigationLayout
{
    [Authored]
    private NavigationGroup[] _navigationGroups = [];

    [Authored]
    private Selectable _closeButton;

    public override void UpdateNavigationLinks()
    {
        foreach (var group in _navigationGroups)
        {
            if (!Alive(group) || !group.SceneObject.ActiveInHierarchy)
            {
                continue;
            }
            // Must come first, because the loop below fills only the Up links that the group has
            // left open.
            group.UpdateNavigationLinks();
            if (!Alive(_closeButton))
            {
                continue;
            }
            // Every active group overwrites Down, so the last one decides where it leads.
            _closeButton.Navigation = _closeButton.Navigation with { Mode = NavigationMode.Explicit, Down = _closeButton.FindNearestSelectable(group.Selectables) };
            foreach (var control in group.Selectables)
            {
                if (!Alive(control.Navigation.Up))
                {
                    control.Navigation = control.Navigation with { Up = _closeButton };
                }
            }
        }
    }
}
