/*
 * Keeps a flag for each part of the gate's screen and passes changes on to the scene object behind
 * it, if that is alive. Both close buttons are observed, and when either fires CloseButtonAction
 * is called. The button setters move the registration to a new button; disabling the component
 * drops it and enabling takes it up again.
 */
using System;
using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.AgeGates.Legacy;

/// <summary>The screen of a gate whose buttons stand in space.</summary>
public sealed class LegacyAgeGateViewUi : Observer, IAgeGateViewUi
{
    private UIButton _closeButton;
    private UIButton _fullScreenCloseButton;
    /// <summary>
    /// Assigning a part does not apply its flag; only setting the flag does, so assign the parts
    /// first.
    /// </summary>
    private bool _showLeavingAppDisclaimer = true;
    private bool _showCloseButton = true;
    private bool _showChallengeMessage = true;
    private bool _showTitle = true;
    private bool _fullScreenCloseButtonEnabled = true;

    public UIButton CloseButton { get => _closeButton; set => Observe(ref _closeButton, value); }

    public UIButton FullScreenCloseButton { get => _fullScreenCloseButton; set => Observe(ref _fullScreenCloseButton, value); }

    public SceneObject LeavingAppDisclaimer { get; set; }

    public SceneObject Title { get; set; }

    public SceneObject ChallengeMessage { get; set; }

    public Action CloseButtonAction { get; set; }

    public bool ShowLeavingAppDisclaimer { get => _showLeavingAppDisclaimer; set => Show(ref _showLeavingAppDisclaimer, value, LeavingAppDisclaimer); }

    /// <summary>
    /// With no living button, Show receives null and just stores the flag.
    /// </summary>
    public bool ShowCloseButton { get => _showCloseButton; set => Show(ref _showCloseButton, value, IfAlive(_closeButton)?.SceneObject); }

    public bool ShowChallengeMessage { get => _showChallengeMessage; set => Show(ref _showChallengeMessage, value, ChallengeMessage); }

    public bool ShowTitle { get => _showTitle; set => Show(ref _showTitle, value, Title); }

    /// <summary>
    /// Switches the button itself through SetEnabled, where ShowCloseButton switches its whole
    /// scene object.
    /// </summary>
    public bool FullScreenCloseButtonEnabled
    {
        get => _fullScreenCloseButtonEnabled;
        set
        {
            _fullScreenCloseButtonEnabled = value;
            if (Alive(_fullScreenCloseButton))
            {
                _fullScreenCloseButton.SetEnabled(value);
            }
        }
    }

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        // The subject is not looked at, since both buttons mean the same.
        if (argument is ButtonComponentState.ButtonFire)
        {
            CloseButtonAction?.Invoke();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Register(_closeButton);
        Register(_fullScreenCloseButton);
    }

    protected override void OnDisabled()
    {
        Unregister(_closeButton);
        Unregister(_fullScreenCloseButton);
        base.OnDisabled();
    }

    private static void Show(ref bool flag, bool isShown, SceneObject thing)
    {
        // Stored before the check, so the getter gives the last value set even when there is no
        // object to show.
        flag = isShown;
        if (Alive(thing))
        {
            thing.SetActive(isShown);
        }
    }

    private void Observe(ref UIButton field, UIButton button)
    {
        // The old button is let go before the field changes; otherwise it could still close the
        // gate after being replaced.
        Unregister(field);
        field = button;
        Register(button);
    }

    private void Register(UIButton button)
    {
        if (Alive(button))
        {
            button.RegisterObserver(this);
        }
    }

    private void Unregister(UIButton button)
    {
        if (Alive(button))
        {
            button.UnregisterObserver(this);
        }
    }
}
