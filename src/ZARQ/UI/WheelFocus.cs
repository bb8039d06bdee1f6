using Engine;
using Engine.Device;
using Engine.Screen.Controls;
using Roded.Touches;

namespace ZARQ.UI;

/// <summary>Lets keys turn the <see cref="SpinTheWheelUIHandler"/> beside it for as long as they are held.</summary>
public sealed class WheelFocus : Selectable, ISubmitTarget
{
    // Degrees a second, as fast as an eager finger.
    private const float Speed = 300;

    private SpinTheWheelUIHandler _wheel;
    private bool _isHeld;

    public void OnSubmitted()
    {
        _isHeld = CanInteract && TouchManager.Existing is { IsHandlingTouches: true };
        if (_isHeld)
        {
            _wheel.StopCircleHint();
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _wheel = GetComponent<SpinTheWheelUIHandler>();
    }

    protected override void OnFrame()
    {
        IsInteractable = _wheel.IsShowing;
        if (!_isHeld)
        {
            return;
        }
        _isHeld = IsInteractable && (Input.IsDown(Key.Enter) || Input.IsDown(Key.Space));
        if (_isHeld)
        {
            _wheel.Turn(Speed * Clock.Delta, isAbove: true);
        }
        else
        {
            _wheel.LetGo();
        }
    }
}
