using Engine.Objects;

namespace Roded.UI.Components;

/// <summary>Changes something while the button beside it is pressed.</summary>
public abstract class UIButtonEffect : SceneComponent
{
    /// <summary>The object that changes; its own if none is named.</summary>
    [Authored]
    protected SceneObject _targetObject;

    private UIButton _button;

    protected override void OnCreated()
    {
        _targetObject = IfAlive(_targetObject) ?? SceneObject;
        _button = GetComponent<UIButton>();
        if (Alive(_button))
        {
            _button.ButtonCancelResponse += OnButtonCancel;
            _button.ButtonDownResponse += OnButtonDown;
            _button.ButtonFiredResponse += OnButtonFire;
            _button.ButtonUpResponse += OnButtonUp;
        }
    }

    protected override void OnDestroyed()
    {
        if (Alive(_button))
        {
            _button.ButtonCancelResponse -= OnButtonCancel;
            _button.ButtonDownResponse -= OnButtonDown;
            _button.ButtonFiredResponse -= OnButtonFire;
            _button.ButtonUpResponse -= OnButtonUp;
        }
    }

    protected abstract void OnButtonCancel();

    protected abstract void OnButtonDown();

    protected abstract void OnButtonFire();

    protected abstract void OnButtonUp();
}
