using Engine.Device;
using Engine.Screen.Controls;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>Lets keys press the <see cref="UIButton"/> beside it, and hold it.</summary>
public sealed class UIButtonFocus : Selectable, ISubmitTarget
{
    private UIButton _button;
    private bool _isHeld;

    // Whatever keeps fingers away keeps keys away as well.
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
        // It can't be chosen while it can't be pressed.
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
