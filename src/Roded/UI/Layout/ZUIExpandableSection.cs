/*
 * Turns value changes of a toggle into calls on an expandable element: on opens it, off closes it.
 * It listens only while enabled and keeps no state of its own. The toggle, the element and the
 * indicator may each be missing.
 */
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Utilities;

namespace Roded.UI;

/// <summary>A heading that opens and closes the part below it.</summary>
public class ZUIExpandableSection : SceneComponent, IZUIElement
{
    [Authored]
    private ZUIExpandableLayoutElement _expandable;

    [Authored]
    private ZUIToggleButton _toggle;

    /// <summary>An arrow that points another way each time.</summary>
    [Authored]
    private SpriteSwapper _stateIndicator;

    protected override void OnEnabled()
    {
        if (Alive(_toggle))
        {
            ((Toggle)_toggle).ValueChanged += OnValueChanged;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_toggle))
        {
            ((Toggle)_toggle).ValueChanged -= OnValueChanged;
        }
    }

    private void OnValueChanged(bool isOn)
    {
        // The indicator only steps on and isn't told isOn, so its first sprite has to suit the
        // toggle's starting value.
        if (Alive(_stateIndicator))
        {
            _stateIndicator.Next();
        }
        if (!Alive(_expandable))
        {
            return;
        }
        if (isOn)
        {
            _expandable.Open();
        }
        else
        {
            _expandable.Close();
        }
    }
}
