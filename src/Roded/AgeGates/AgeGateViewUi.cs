/*
 * Holds the authored parts of a gate's screen and hands them to the challenges, which switch them
 * on and off to suit their question. Most switches come as a remembered flag, a property and a
 * setter method: the property writes through the method, which stores the flag and then changes
 * the scene. While the component is enabled, three buttons lead to one handler, which calls
 * CloseButtonAction. A wrong answer can shake the screen and play a sound through DoFailFeedback,
 * and disabling the component stops that shake.
 */
using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Layout;
using Engine.Sound;
using Roded.Audio;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>The parts of a gate's screen, which challenges arrange, and the three ways to leave it.</summary>
public sealed class AgeGateViewUi : SceneComponent, IAgeGateViewUi
{
    [Authored]
    private ZUIButton _closeButton;

    [Authored]
    private RectTransform _closeButtonGraphic;

    /// <summary>Lies behind everything and covers the picture.</summary>
    [Authored]
    private ZUIButton _fullScreenCloseButton;

    [Authored]
    private ZUIText _leavingAppDisclaimerText;

    /// <summary>
    /// Remembers the last value passed to SetShowLeavingAppDisclaimer. Enabling the component
    /// doesn't apply it, so until the first call it only repeats what was authored; the other flags
    /// below work the same way.
    /// </summary>
    [Authored]
    private bool _showLeavingAppDisclaimer = true;

    [Authored]
    private bool _showCloseButton = true;

    [Authored]
    private bool _showChallengeMessage = true;

    [Authored]
    private bool _showTitle = true;

    [Authored]
    private bool _fullScreenCloseButtonEnabled = true;

    [Authored]
    private SceneObject _challengeMessage;

    [Authored]
    private SceneObject _titleText;

    [Authored]
    private ZUIImage _topSectionBackground;

    [Authored]
    private SceneObject _challengePromptText;

    [Authored]
    private ChallengePromptDebugUI _debugPromptText;

    [Authored]
    private SceneObject _userInputField;

    [Authored]
    private SceneObject _keypadNumbers;

    [Authored]
    private SceneObject _inputLayout;

    [Authored]
    private RectTransform _background;

    [Authored]
    private ZUIGrayscaleImage _backgroundGrayscaleImage;

    [Authored]
    private VerticalLayoutGroup _verticalLayout;

    [Authored]
    private VerticalLayoutGroup _rightTextVerticalLayout;

    [Authored]
    private AgeGateKeypad _keypad;

    [Authored]
    private AgeGateLabels _labels;

    [Authored]
    private SceneObject _detailedMessage;

    /// <summary>Gives way to the detailed message.</summary>
    [Authored]
    private SceneObject _titleLayoutElement;

    /// <summary>
    /// The object that DoFailFeedback moves; without it a wrong answer is only heard.
    /// </summary>
    [Authored]
    private Transform _ageGateFailShakeTransform;

    [Authored]
    private SceneObject _keypadShapes;

    [Authored]
    private ZUIGrayscaleImage _keypadBackground;

    [Authored]
    private ZUIImage _appImage;

    [Authored]
    private ZUIImage _titleBackground;

    [Authored]
    private SceneObject _keypadTShirt;

    [Authored]
    private SceneObject _exitGateContent;

    [Authored]
    private ExitGateTitleText _exitGateTitleText;

    /// <summary>
    /// Closes the gate just like the other two buttons, but belongs to the exit gate's layout,
    /// where ExitGateChallenge hides the ordinary close button.
    /// </summary>
    [Authored]
    private ZUIButton _exitGateBackButton;

    [Authored]
    private ZUIImage _exitGateAppImage;

    [Authored]
    private SceneObject _exitGateESRBLogo;

    /// <summary>
    /// May be left empty, in which case a wrong answer makes no sound.
    /// </summary>
    [Authored]
    private SoundClip _exitGateFailSFX;

    /// <summary>
    /// DropdownChallenge fills it with years and shows it together with the confirm button.
    /// </summary>
    [Authored]
    private ZUIDropdown _dropdown;

    [Authored]
    private ZUIButton _dropDownConfirmButton;

    /// <summary>
    /// Kept only so that OnDisabled can stop a shake that is still running.
    /// </summary>
    private Tween _punchTween;

    /// <summary>
    /// Read at the moment of a click, so it may be set before or after the component is enabled.
    /// Setting it replaces the earlier action, and with null the buttons do nothing.
    /// </summary>
    public Action CloseButtonAction { get; set; }

    public bool FullScreenCloseButtonEnabled { get => _fullScreenCloseButtonEnabled; set => SetFullScreenButtonState(value); }

    public bool ShowChallengeMessage { get => _showChallengeMessage; set => SetShowChallengeMessage(value); }

    public bool ShowCloseButton { get => _showCloseButton; set => SetShowCloseButton(value); }

    public bool ShowLeavingAppDisclaimer { get => _showLeavingAppDisclaimer; set => SetShowLeavingAppDisclaimer(value); }

    public bool ShowTitle { get => _showTitle; set => SetShowTitle(value); }

    /// <summary>
    /// Can only be set: no flag is kept for the logo, so its state has to be read from the object
    /// itself.
    /// </summary>
    public bool ShowExitGateESRBLogo { set => SetShowExitGateESRBLogo(value); }

    /// <summary>
    /// The properties from here on hand out the live parts, not copies. A part that wasn't authored
    /// or has been destroyed comes out as it is, so callers check with Alive before they use it.
    /// </summary>
    public RectTransform CloseButtonGraphic => _closeButtonGraphic;
    public ZUIText LeavingAppDisclaimerText => _leavingAppDisclaimerText;
    public ExitGateTitleText ExitGateTitle => _exitGateTitleText;
    public SceneObject ChallengePromptText => _challengePromptText;
    public ChallengePromptDebugUI DebugPromptText => _debugPromptText;
    public SceneObject UserInputField => _userInputField;
    public SceneObject KeypadNumbers => _keypadNumbers;
    public SceneObject KeypadShapes => _keypadShapes;
    public SceneObject KeypadTShirt => _keypadTShirt;
    public SceneObject ExitGateContent => _exitGateContent;
    public ZUIGrayscaleImage KeypadBackground => _keypadBackground;
    public RectTransform Background => _background;
    public ZUIGrayscaleImage BackgroundGrayscaleImage => _backgroundGrayscaleImage;
    public VerticalLayoutGroup VerticalLayout => _verticalLayout;
    public VerticalLayoutGroup RightTextVerticalLayout => _rightTextVerticalLayout;
    public AgeGateKeypad Keypad => _keypad;
    public AgeGateLabels Labels => _labels;
    public SceneObject InputLayout => _inputLayout;
    public ZUIImage TopSectionBackground => _topSectionBackground;
    public ZUIImage AppImage => _appImage;
    public ZUIImage ExitGateAppImage => _exitGateAppImage;
    public ZUIImage TitleBackground => _titleBackground;
    public ZUIDropdown Dropdown => _dropdown;
    public ZUIButton DropdownConfirmButton => _dropDownConfirmButton;

    public void SetShowChallengeMessage(bool isShown)
    {
        _showChallengeMessage = isShown;
        SetActive(_challengeMessage, isShown);
    }

    public void SetShowCloseButton(bool isShown)
    {
        // The flag is stored even when the button is gone, so ShowCloseButton tells what was asked
        // for, not what is on the screen.
        _showCloseButton = isShown;
        SetActive(IfAlive(_closeButton)?.SceneObject, isShown);
    }

    public void SetFullScreenButtonState(bool isEnabled)
    {
        _fullScreenCloseButtonEnabled = isEnabled;
        if (Alive(_fullScreenCloseButton))
        {
            // Only the button component is switched; its object stays active, and the subscription
            // made in OnEnabled stays in place.
            _fullScreenCloseButton.ComponentEnabled = isEnabled;
        }
    }

    public void SetShowLeavingAppDisclaimer(bool isShown)
    {
        _showLeavingAppDisclaimer = isShown;
        // Switches the parent of the text, so whatever else lies under that parent goes with it.
        // DropdownChallenge switches the text's own object instead, so the disclaimer is seen only
        // while both are active.
        SetActive(IfAlive(IfAlive(_leavingAppDisclaimerText)?.Transform.Parent)?.SceneObject, isShown);
    }

    public void SetShowTitle(bool isShown)
    {
        _showTitle = isShown;
        SetActive(_titleText, isShown);
    }

    public void SetShowExitGateESRBLogo(bool isShown) => SetActive(_exitGateESRBLogo, isShown);

    /// <summary>A longer text takes the place of the title.</summary>
    public void SetDetailedMessageActive(bool isActive)
    {
        // Both parts must be there or neither is touched; otherwise the screen could end up with
        // both texts or with none.
        if (Alive(_detailedMessage) && Alive(_titleLayoutElement))
        {
            _detailedMessage.SetActive(isActive);
            _titleLayoutElement.SetActive(!isActive);
        }
    }

    /// <summary>
    /// Switches the parts a player answers with, and the prompt, all to the same state. That
    /// includes the dropdown and its confirm button, so a caller that wants those to differ has to
    /// set them afterwards, as DropdownChallenge does.
    /// </summary>
    public void SetInteractiveUIElementsActive(bool isActive)
    {
        // All of these parts must be assigned. The array is built before the loop starts, so a
        // missing keypad, dropdown or confirm button throws before anything has been switched.
        foreach (var thing in new[] { _challengePromptText, _userInputField, _keypadNumbers, _keypad.SceneObject, _keypadShapes, _dropdown.SceneObject, _dropDownConfirmButton.SceneObject })
        {
            thing.SetActive(isActive);
        }
    }

    /// <summary>Shakes its head.</summary>
    public void DoFailFeedback()
    {
        if (Alive(_ageGateFailShakeTransform))
        {
            // Swings the object along the x axis by up to 30 and lets it settle where it was, so
            // the layout is unchanged once the tween has run out.
            _punchTween = _ageGateFailShakeTransform.PunchPosition(new Vector3(30, 0, 0), 0.7f, vibrato: 10, elasticity: 0.3f, isLocal: false);
        }
        // Independent of the shake: either may be missing without stopping the other, and without
        // an AudioManager nothing is played.
        if (Alive(_exitGateFailSFX))
        {
            AudioManager.Instance?.PlayUISFX(_exitGateFailSFX, playOneShot: true);
        }
    }

    /// <summary>
    /// Must mirror OnDisabled, with the same buttons and the same handler. Otherwise a screen that
    /// is hidden and shown again would call CloseButtonAction twice for one click.
    /// </summary>
    protected override void OnEnabled()
    {
        foreach (var button in new[] { _closeButton, _exitGateBackButton, _fullScreenCloseButton })
        {
            if (Alive(button))
            {
                button.Released += OnCloseButtonReleased;
            }
        }
    }

    protected override void OnDisabled()
    {
        foreach (var button in new[] { _closeButton, _exitGateBackButton, _fullScreenCloseButton })
        {
            if (Alive(button))
            {
                button.Released -= OnCloseButtonReleased;
            }
        }
        // A tween left running would go on moving the object after the screen has gone.
        _punchTween?.Kill();
        _punchTween = null;
    }

    /// <summary>
    /// Lets the setters above work on a screen that lacks some parts: a missing or destroyed object
    /// is passed over.
    /// </summary>
    private static void SetActive(SceneObject thing, bool isActive)
    {
        if (Alive(thing))
        {
            thing.SetActive(isActive);
        }
    }

    private void OnCloseButtonReleased(IZUIButton button) => CloseButtonAction?.Invoke();
}
