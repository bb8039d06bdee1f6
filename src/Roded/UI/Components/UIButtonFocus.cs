using Engine.Device;
using Engine.Screen.Controls;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>Lets keys press the <see cref="UIButton"/> beside it, and hold it.</summary>
public sealed class UIButtonFocus : Selectable, ISubmitTarget
{
    private UIButton _button;
    private bool _isHeld;

    // If touches are off, so are the keys.
    private bool CanPress
        => CanInteract && TouchManager.Existing is { IsHandlingTouches: true } touches
            && touches.IsAllowed(_button.TouchHandler);

    public void OnSubmitted() => _isHeld = CanPress && _button.OnButtonDown();

    protected override void OnCreated()
    {
        base.OnCreated();
        _button = GetComponent<UIButton>();
    }

    protected override void OnFrame()
    {
        // A button that can't be pressed can't be selected.
        IsInteractable = _button.IsEnabled;
        if (_isHeld && !Input.IsDown(Key.Enter) && !Input.IsDown(Key.Space))
        {
            _isHeld = false;
            _button.OnButtonFire();
        }
    }

    protected override void OnDisabled()
    {
        if (_isHeld)
        {
            _isHeld = false;
            _button.OnButtonCancel();
        }
        base.OnDisabled();
    }
}
