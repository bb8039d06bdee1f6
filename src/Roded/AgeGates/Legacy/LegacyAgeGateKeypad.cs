/*
 * Observes a set of buttons and turns each firing into a ButtonReleased call with the button's id
 * as text. Assigning Buttons moves the registration to the new set, while disabling and enabling
 * the component drop it and take it up again. In development builds typed digits work the buttons
 * too.
 */
using System;
using System.Globalization;
using Engine.Device;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.AgeGates.Legacy;

/// <summary>Number keys that stand in space; the id of each is its digit.</summary>
public sealed class LegacyAgeGateKeypad : SubjectObserver, IAgeGateKeypad
{
    private UIButton[] _buttons = [];
    private bool _isInteractable = true;

    public UIButton[] Buttons
    {
        get => _buttons;
        set
        {
            // Must run while the field still holds the old buttons, or they would stay registered
            // and go on reporting.
            ForEach(button => button.UnregisterObserver(this));
            // Null becomes an empty array, so the loops and the length check need no test for it.
            _buttons = value ?? [];
            ForEach(button => button.RegisterObserver(this));
        }
    }

    public Action<string, string> ButtonReleased { get; set; }

    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            ForEach(button => button.SetEnabled(value));
        }
    }

    // This keypad has no such keys.
    public Action OkButtonReleased { get; set; }

    public Action ResetInputButtonReleased { get; set; }

    public bool EnableResetInputButton { get; set; }

    public bool EnableOkButton { get; set; }

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        // Other button states, such as those before the firing, are passed over.
        if (subject is UIButton button && argument is ButtonComponentState.ButtonFire)
        {
            ButtonReleased?.Invoke(button.UIButtonID.ToString(CultureInfo.InvariantCulture), null);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ForEach(button => button.RegisterObserver(this));
    }

    protected override void OnDisabled()
    {
        ForEach(button => button.UnregisterObserver(this));
        base.OnDisabled();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // NumberStyles.None lets only digits through, so "-1" fails. The number is a place in the
        // array and not an id: "7" works the eighth button.
        if (BuildInfo.IsDevelopmentBuild && int.TryParse(Input.TypedText, NumberStyles.None, CultureInfo.InvariantCulture, out var index) && index < _buttons.Length && Alive(_buttons[index]))
        {
            _buttons[index].OnButtonDown();
            _buttons[index].OnButtonUp();
            _buttons[index].OnButtonFire();
        }
    }

    private void ForEach(Action<UIButton> act)
    {
        foreach (var button in _buttons)
        {
            if (Alive(button))
            {
                act(button);
            }
        }
    }
}
