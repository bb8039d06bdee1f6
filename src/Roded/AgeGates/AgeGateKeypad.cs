/*
 * Turns touches and typed digits into answers for a gate's question. Buttons raise Released, and
 * the handlers pass it on through the three callback properties, which the keypad's user assigns.
 * Typed digits go through PressButton, which plays a finger's events on the button, so that they
 * take the same path. The keypad listens to its buttons only between OnEnabled and OnDisabled.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Device;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>A key that stands for a number, however that is written on it.</summary>
public sealed class AgeGateKeypadButton : ZUIButton
{
    [Authored]
    private int _buttonNumber;

    public int ButtonNumber => _buttonNumber;
}

/// <summary>The keys of a gate: digits, shapes or pictures, with one to confirm and one to begin again.</summary>
public sealed class AgeGateKeypad : SceneComponent, IAgeGateKeypad
{
    [Authored]
    private List<ZUIButton> _buttons = [];

    [Authored]
    private List<ZUIText> _buttonDigitTexts = [];

    [Authored]
    private ZUIButton _resetInputButton;

    [Authored]
    private ZUIButton _okButton;

    private bool _isInteractable = true;
    private bool _enableResetInputButton;
    private bool _enableOkButton;

    public IReadOnlyList<ZUIButton> Buttons => _buttons;

    public IReadOnlyList<ZUIText> ButtonDigitTexts => _buttonDigitTexts;

    /// <summary>
    /// Takes two texts: the number and the label of an AgeGateKeypadButton, or the label and an
    /// empty text for another button.
    /// </summary>
    public Action<string, string> ButtonReleased { get; set; }

    public Action OkButtonReleased { get; set; }

    public Action ResetInputButtonReleased { get; set; }

    /// <summary>
    /// Setting it shows or hides the button. Until then the getter says false, whatever the scene
    /// shows.
    /// </summary>
    public bool EnableOkButton
    {
        get => _enableOkButton;
        set
        {
            _enableOkButton = value;
            IfAlive(_okButton)?.SceneObject.SetActive(value);
        }
    }

    public bool EnableResetInputButton
    {
        get => _enableResetInputButton;
        set
        {
            _enableResetInputButton = value;
            IfAlive(_resetInputButton)?.SceneObject.SetActive(value);
        }
    }

    public bool IsInteractable { get => _isInteractable; set => SetInteractable(value); }

    /// <summary>
    /// The flag also stops typed digits, because OnFrame checks it.
    /// </summary>
    public void SetInteractable(bool isInteractable)
    {
        _isInteractable = isInteractable;
        foreach (var button in (IEnumerable<ZUIButton>)[.. _buttons, _okButton, _resetInputButton])
        {
            if (Alive(button))
            {
                button.SetInteractable(isInteractable);
            }
        }
    }

    /// <summary>As a finger would.</summary>
    public void PressButton(int index)
    {
        // The index is a position in the list, not the number on the key; one outside the list or
        // on a missing button does nothing.
        if (index >= 0 && index < _buttons.Count && Alive(_buttons[index]))
        {
            var button = _buttons[index];
            button.Select();
            var pointer = new PointerEvent();
            button.OnPointerEntered(pointer);
            button.OnPointerDown(pointer);
            button.OnPointerUp(pointer);
        }
    }

    protected override void OnEnabled()
    {
        foreach (var button in _buttons)
        {
            if (Alive(button))
            {
                button.Released += OnButtonReleased;
            }
        }
        if (Alive(_okButton))
        {
            _okButton.Released += OnOkButtonReleased;
        }
        if (Alive(_resetInputButton))
        {
            _resetInputButton.Released += OnResetInputButtonReleased;
        }
    }

    protected override void OnDisabled()
    {
        // Mirrors OnEnabled; without it a new enabling would add the handlers again, and one press
        // would count twice.
        foreach (var button in _buttons)
        {
            if (Alive(button))
            {
                button.Released -= OnButtonReleased;
            }
        }
        if (Alive(_okButton))
        {
            _okButton.Released -= OnOkButtonReleased;
        }
        if (Alive(_resetInputButton))
        {
            _resetInputButton.Released -= OnResetInputButtonReleased;
        }
    }

    protected override void OnFrame()
    {
        // On a machine with a keyboard one types what is asked for.
        foreach (var letter in Input.TypedText)
        {
            // Takes 0 to 9 only, since another script's digits would not give an index in that
            // range. The character '7' less '0' is 7 and presses _buttons[7], so the list must
            // hold the digits in order from 0.
            if (_isInteractable && char.IsAsciiDigit(letter))
            {
                PressButton(letter - '0');
            }
        }
    }

    private void OnButtonReleased(IZUIButton released)
    {
        var label = released is ZUIButton { Text: { } text } && Alive(text) ? text.Value : "";
        // A key numbered 3 and labelled THREE sends "3" and "THREE"; a plain button labelled HEART
        // sends "HEART" and an empty text.
        if (released is AgeGateKeypadButton key)
        {
            ButtonReleased?.Invoke(key.ButtonNumber.ToString(CultureInfo.InvariantCulture), label);
        }
        else
        {
            ButtonReleased?.Invoke(label, "");
        }
    }

    private void OnOkButtonReleased(IZUIButton button) => OkButtonReleased?.Invoke();

    private void OnResetInputButtonReleased(IZUIButton button) => ResetInputButtonReleased?.Invoke();
}
