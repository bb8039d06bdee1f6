/*
 * Links the close button with the buttons of a navigation group: down from it leads to the nearest
 * one, up from each leads back.
 */
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Navigation;

namespace Roded.UI.Views.Dialogs;

/// <summary>From every button of a dialog, up leads to the one that closes it.</summary>
public sealed class DialogNavigationLayout : NavigationLayout
{
    [Authored]
    private NavigationGroup _buttonNavigationGroup;

    [Authored]
    private Selectable _closeButton;

    public override void UpdateNavigationLinks()
    {
        if (!Alive(_buttonNavigationGroup))
        {
            return;
        }
        // Must run before the links below, which build on the group's result and replace only its
        // upward links. Without a close button, the group's links stand as they are.
        _buttonNavigationGroup.UpdateNavigationLinks();
        if (!Alive(_closeButton))
        {
            return;
        }
        var buttons = _buttonNavigationGroup.Selectables;
        _closeButton.Navigation = _closeButton.Navigation with { Mode = NavigationMode.Explicit, Down = _closeButton.FindNearestSelectable(buttons) };
        foreach (var button in buttons)
        {
            button.Navigation = button.Navigation with { Up = _closeButton };
        }
    }
}
