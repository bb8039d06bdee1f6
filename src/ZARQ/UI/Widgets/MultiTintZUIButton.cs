/*
 * Fades a whole set of graphics to the tint of the button's state, after the base button has shown
 * that state itself.
 */
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.UI;

namespace ZARQ.UI.Widgets;

/// <summary>Colours several pictures with its state.</summary>
public sealed class MultiTintZUIButton : ZUIButton
{
    [Authored]
    private Graphic[] _targetGraphics = [];

    protected override void ShowState(ControlState state, bool isInstant)
    {
        base.ShowState(state, isInstant);
        // Only these four states are looked up in Colors; a state outside them gives plain white.
        var color = state is ControlState.Normal or ControlState.Highlighted or ControlState.Pressed or ControlState.Disabled ? Colors.Of(state) : Color.White;
        foreach (var graphic in _targetGraphics ?? [])
        {
            if (Alive(graphic))
            {
                graphic.FadeTint(color, isInstant ? 0 : Colors.FadeDuration);
            }
        }
    }
}
