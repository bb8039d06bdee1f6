/*
 * Collects up to three digits and attempts the challenge when the validate button is released.
 * After a key, OnKeypadButtonReleased asks the challenge whether the digits would do, then lights
 * the button at once for three digits or after a delay for fewer. Clearing the input, or deleting
 * its last digit, stops the delay and puts the light out. A success records whether the age lies
 * above the adulthood age, and that record is logged when the gate is destroyed.
 */
using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.AgeGates.Challenges;
using Roded.Analytics;
using Roded.Saving;
using Roded.Timing;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>Asks for an age of up to three digits, with a button that lights up once it could be one.</summary>
public sealed class MixedAudienceAgeGate : AgeGate
{
    public const string PassedMixedAudienceAgeGate = "PASSED_MIXED_AUDIENCE_AGE_GATE";

    private const int MostDigits = 3;

    /// <summary>Where nobody says from when on somebody counts as grown up.</summary>
    private const int DefaultAdulthoodAge = 14;

    [Authored]
    private ZUIButton _clearButton;

    [Authored]
    private ZUIButton _validateButton;

    [Authored]
    private ZUIImage _validateButtonImage;

    [Authored]
    private Sprite _validatedCheckmarkSpriteUnpressed;

    [Authored]
    private Color _validatedCheckmarkSpritePressedColor = Color.White;

    /// <summary>
    /// The look of the unlit button, read from the scene in OnCreated so that ShowUnlit can bring
    /// it back.
    /// </summary>
    private Sprite _checkmarkSpriteUnpressed;
    private Color _checkmarkSpriteUnPressedColor;
    private AutoTimer _validAgeTimer;
    /// <summary>
    /// Stays false until a success, so a gate that is destroyed before one logs "False".
    /// </summary>
    private bool _hasSucceededGate;

    /// <summary>Always asks for the age, as its keys are made for that.</summary>
    public override AgeGateChallenge CreateChallenge(AgeGateChallengeType type) => base.CreateChallenge(AgeGateChallengeType.Age);

    public override void Backspace()
    {
        base.Backspace();
        // The third digit locked the keypad; with fewer there is room to type again.
        if (UserInput.Length < MostDigits)
        {
            UnlockKeypad();
        }
        // While digits remain, the light stays as it is.
        if (UserInput.Length == 0)
        {
            ShowUnlit();
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Alive(_validateButtonImage))
        {
            _checkmarkSpriteUnpressed = _validateButtonImage.Sprite;
            _checkmarkSpriteUnPressedColor = _validateButtonImage.Color;
        }
        // Without a configuration the delay is 0.
        _validAgeTimer = new AutoTimer(IfAlive(AgeGateConfiguration)?.AgeEnteredDelay ?? 0);
        _validAgeTimer.Completed += OnValidAgeTimerCompleted;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _validAgeTimer.Dispose();
        RodedTelemetry.LogEvent("AgeGate.UserType", new() { ["result"] = _hasSucceededGate.ToString() }, ignoreWhitelist: false);
    }

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        if (Alive(Keypad))
        {
            // Handlers run in the order they were added, so any that the base class adds to this
            // event come first, and this one reads the digits as they leave them.
            Keypad.ButtonReleased += OnKeypadButtonReleased;
        }
        if (Alive(_clearButton))
        {
            _clearButton.Released += OnClearButtonReleased;
        }
        if (Alive(_validateButton))
        {
            _validateButton.Released += OnValidateButtonReleased;
        }
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        if (Alive(Keypad))
        {
            Keypad.ButtonReleased -= OnKeypadButtonReleased;
        }
        if (Alive(_clearButton))
        {
            _clearButton.Released -= OnClearButtonReleased;
        }
        if (Alive(_validateButton))
        {
            _validateButton.Released -= OnValidateButtonReleased;
        }
    }

    protected override void OnChallengeSucceeded()
    {
        // Read before the verdict takes its place.
        var adulthoodAge = UserInfo.AdulthoodAge >= 1 ? UserInfo.AdulthoodAge : DefaultAdulthoodAge;
        // The bound itself is not enough: with 14, an age of 14 gives false and 15 gives true. An
        // AdulthoodAge below 1 counts as not set, and 14 is used.
        _hasSucceededGate = int.TryParse(GetUserInput(), NumberStyles.Any, CultureInfo.InvariantCulture, out var age) && age > adulthoodAge;
        base.OnChallengeSucceeded();
        // Saved after each success, whichever side of the bound the age lies on.
        SaveManager.Instance?.Save(PassedMixedAudienceAgeGate, true);
    }

    protected override void OnButtonReleased(string value, string localizedValue)
    {
        // Drops a fourth digit here as well, whatever state the keypad is in.
        if (string.IsNullOrEmpty(value) || UserInput.Length >= MostDigits)
        {
            return;
        }
        // The value is stored, not the localized text, because the input is later parsed as a
        // number.
        UserInput.Append(value);
        SetUserInputText(GetUserInput());
        if (UserInput.Length == MostDigits)
        {
            // Holds until Backspace or the clear button makes room.
            LockKeypad();
        }
    }

    private void OnKeypadButtonReleased(string value, string localizedValue)
    {
        // Only asks whether the digits would be accepted; the attempt itself waits for the
        // validate button.
        if (UserInput.Length == 0 || Challenge?.IsValidResponse(GetUserInput()) != true)
        {
            return;
        }
        // Each accepted digit starts the wait afresh: after 1 and then 2, the delay counts from
        // the 2.
        _validAgeTimer.Reset();
        // No further digit can follow the third, so there is nothing to wait for.
        if (UserInput.Length == MostDigits)
        {
            SetValidateButtonActive();
        }
        else
        {
            _validAgeTimer.Start();
        }
    }

    private void SetValidateButtonActive() => Show(_validatedCheckmarkSpriteUnpressed, _validatedCheckmarkSpritePressedColor);

    private void ShowUnlit()
    {
        // A light that is still to come belongs to digits that are gone.
        _validAgeTimer.Stop();
        Show(_checkmarkSpriteUnpressed, _checkmarkSpriteUnPressedColor);
    }

    private void Show(Sprite sprite, Color color)
    {
        // Both the button and its image must be alive, or the look stays unchanged.
        if (Alive(_validateButton) && Alive(_validateButtonImage))
        {
            _validateButtonImage.Sprite = sprite;
            _validateButtonImage.Color = color;
        }
    }

    private void OnValidateButtonReleased(IZUIButton button) => AttemptChallenge(GetUserInput());

    private void OnClearButtonReleased(IZUIButton button)
    {
        ClearUserInput();
        // Also stops the timer, which could otherwise light the button over an empty input.
        ShowUnlit();
        UnlockKeypad();
    }

    private void OnValidAgeTimerCompleted(ITimer timer) => SetValidateButtonActive();
}
