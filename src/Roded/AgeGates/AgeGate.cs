using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using Engine.Device;
using Engine.Objects;
using Roded.AgeGates.Challenges;
using Roded.Saving;
using Roded.Timing;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>Runs one challenge: shows the question, takes the keys, allows another try and tells how it ended.</summary>
public class AgeGate : SceneComponent
{
    private static UserInfo s_userInfo;

    public event Action<AgeGateChallengeResult> ResultReceived;

    [Authored]
    protected AgeGateEventSystemInitializer EventSystemInitializer;

    protected readonly StringBuilder UserInput = new();
    protected readonly StringBuilder LocalizedUserInput = new();

    /// <summary>Seconds that a verdict stays, unless the challenge says otherwise.</summary>
    [Authored]
    private float _messageDisplayDelayDuration = 1;

    [Authored]
    private AgeGateViewUi _ageGateViewUI;

    [Authored]
    private ZUIDropdown _dropdown;

    [Authored]
    private ZUIButton _dropdownConfirm;

    private AgeGateChallengeType _challengeType = AgeGateChallengeType.Sequence;
    private Action _postWaitActions;
    private AutoTimer _waitTimer;

    public static UserInfo UserInfo
    {
        get
        {
            if (s_userInfo is null)
            {
                s_userInfo = new UserInfo();
                if (SaveManager.Existing is { } saves)
                {
                    s_userInfo.Load(saves);
                }
            }
            return s_userInfo;
        }
    }

    public IAgeGateKeypad Keypad { get; private set; }

    public IAgeGateLabels Labels { get; private set; }

    public AgeGateChallengeType ChallengeType { get => _challengeType; set => _challengeType = value; }

    public AgeGateChallengeResult Result { get; private set; }

    /// <summary>Null until there is a question.</summary>
    public AgeGateChallenge Challenge { get; private set; }

    public int MaxRetryCount { get => GetMaxRetryCount(); set => SetMaxRetryCount(value); }

    public bool SaveBirthYear { get; set; }

    public bool ShowResultMessage { get; set; } = true;

    public Dictionary<string, object> ChallengeParameters { get; set; }

    [AliveOrNull]
    public AgeGateConfiguration AgeGateConfiguration { get; private set; }

    /// <summary>Stands where the challenge's title would.</summary>
    public string LocalizedTitle { get; set; }

    public IAgeGateChallengeObserver ChallengeObserver { get; set; }

    /// <summary>The kind that a configuration names; the usual one for everything else.</summary>
    public static AgeGateChallengeType GetChallengeType(string name) => name switch
    {
        BirthYearChallenge.Name => AgeGateChallengeType.BirthYear,
        MultiplicationChallenge.Name => AgeGateChallengeType.Multiplication,
        SequenceChallenge.Name => AgeGateChallengeType.Sequence,
        ShapeChallenge.ChallengeName => AgeGateChallengeType.Shape,
        ShapeImageChallenge.Name => AgeGateChallengeType.ShapeImage,
        AccessCodeChallenge.Name => AgeGateChallengeType.AccessCode,
        ExitGateChallenge.Name => AgeGateChallengeType.ExitGate,
        ExitGateImageChallenge.Name => AgeGateChallengeType.ExitShapeImage,
        DropdownChallenge.Name => AgeGateChallengeType.YearDropdownGate,
        _ => AgeGateChallengeType.Default,
    };

    /// <summary>Writes the digits of the player's language on the keys.</summary>
    public static void Localize(AgeGateKeypad keypad)
    {
        for (var i = 0; i < keypad.ButtonDigitTexts.Count; i++)
        {
            if (Alive(keypad.ButtonDigitTexts[i]))
            {
                keypad.ButtonDigitTexts[i].LocalizationKey = string.Create(CultureInfo.InvariantCulture, $"AGEGATE_DIGIT_{i}");
            }
        }
    }

    public void ActivateChallenge()
    {
        Challenge = null;
        var challenge = CreateChallenge(_challengeType);
        challenge.EnableUI();
        Challenge = challenge;
        try
        {
            InitializeChallenge();
        }
        catch
        {
            // A question that nobody can read has no right answer either.
            Challenge = null;
            challenge.DisableUI();
            throw;
        }
    }

    public virtual AgeGateChallenge CreateChallenge(AgeGateChallengeType type)
    {
        var (minimumAge, maximumAge) = Alive(AgeGateConfiguration)
            ? (AgeGateConfiguration.MinimumAge, AgeGateConfiguration.MaximumAge)
            : (AgeGateChallenge.DefaultMinAge, AgeGateChallenge.DefaultMaxAge);
        if (!Alive(_ageGateViewUI) && type is AgeGateChallengeType.Shape or AgeGateChallengeType.ShapeImage or AgeGateChallengeType.ExitGate or AgeGateChallengeType.ExitShapeImage or AgeGateChallengeType.YearDropdownGate)
        {
            // Without a screen, a challenge that needs pictures can't be shown.
            type = AgeGateChallengeType.Sequence;
        }
        AgeGateChallenge challenge = type switch
        {
            AgeGateChallengeType.Age => new MixedAudienceChallenge(_ageGateViewUI) { MaxAge = maximumAge, MinAge = minimumAge },
            AgeGateChallengeType.BirthYear => new BirthYearChallenge(_ageGateViewUI)
            {
                AdultAge = UserInfo.AdulthoodAge >= 1 ? UserInfo.AdulthoodAge : 18,
                MaxAge = maximumAge,
                MinAge = minimumAge,
                MixedAudienceChallenge = SaveBirthYear,
            },
            AgeGateChallengeType.Multiplication => new MultiplicationChallenge(_ageGateViewUI),
            AgeGateChallengeType.Shape => new ShapeChallenge(_ageGateViewUI, ChallengeParameters),
            AgeGateChallengeType.ShapeImage => new ShapeImageChallenge(_ageGateViewUI, ChallengeParameters),
            AgeGateChallengeType.AccessCode => new AccessCodeChallenge(_ageGateViewUI) { Length = 5 },
            AgeGateChallengeType.ExitGate => new ExitGateChallenge(_ageGateViewUI, AgeGateConfiguration.ExitGateImages),
            AgeGateChallengeType.ExitShapeImage => CreateExitGateImageChallenge(),
            AgeGateChallengeType.YearDropdownGate => new DropdownChallenge(_ageGateViewUI, ChallengeParameters),
            _ => new SequenceChallenge(_ageGateViewUI, ChallengeParameters),
        };
        ShowDebugAnswer(challenge);
        return challenge;
    }

    /// <summary>The first question, and another one after each wrong answer.</summary>
    public void InitializeChallenge()
    {
        if (Challenge is { } challenge)
        {
            challenge.Reset();
            ShowDebugAnswer(challenge);
            IfAlive(Keypad)?.EnableOkButton = challenge.EnableOkButton;
            IfAlive(Keypad)?.EnableResetInputButton = challenge.EnableResetInputButton;
            if (Alive(_ageGateViewUI))
            {
                Localize(_ageGateViewUI.Keypad);
            }
            SetChallengePromptText(challenge.Prompt);
            if (string.IsNullOrEmpty(LocalizedTitle))
            {
                SetTitleText(challenge.Title);
            }
            else
            {
                SetDetailedMessage(LocalizedTitle);
            }
            SetTopTitleText(challenge.TopTitle);
            SetMiddleTitleText(challenge.MiddleTitle);
        }
        ClearUserInput();
        UnlockKeypad();
        ChallengeObserver?.OnChallengePresented(this);
    }

    public void AttemptChallenge(string value)
    {
        // While a verdict is read nothing can change it.
        if (Challenge is null || string.IsNullOrEmpty(value) || _waitTimer.IsStarted)
        {
            return;
        }
        // Keys that lead up to an answer are no attempt yet.
        if (Challenge is not IAnswerableChallenge { Answer: var answer } || value.Length == answer?.Length)
        {
            ChallengeObserver?.OnChallengeAttempted(this, value);
        }
        Challenge.Attempt(value, OnChallengeResponseReceived);
    }

    public void SetChallenge(AgeGateChallenge challenge)
    {
        Challenge = challenge;
        ClearUserInput();
    }

    public bool CanAppendToInput() => Challenge is { } challenge && (challenge.MaxInputLength < 0 || UserInput.Length < challenge.MaxInputLength);

    public virtual void Backspace()
    {
        if (UserInput.Length + LocalizedUserInput.Length == 0)
        {
            return;
        }
        UserInput.Length = Math.Max(0, UserInput.Length - 1);
        LocalizedUserInput.Length = Math.Max(0, LocalizedUserInput.Length - 1);
        ShowInput();
    }

    public void ClearUserInput()
    {
        UserInput.Clear();
        LocalizedUserInput.Clear();
        SetUserInputText("");
    }

    public string GetUserInput() => UserInput.ToString();

    public string GetLocalizedUserInput() => LocalizedUserInput.ToString();

    public void SetUserInputText(string text) => IfAlive(Labels)?.UserInput = text;

    public void LockKeypad() => SetKeypadInteractable(false);

    public void UnlockKeypad() => SetKeypadInteractable(true);

    public void SetKeypadInteractable(bool isInteractable) => IfAlive(Keypad)?.IsInteractable = isInteractable;

    public int GetMaxRetryCount() => Challenge?.MaxRetryCount ?? 0;

    public void SetMaxRetryCount(int count) => Challenge?.MaxRetryCount = count;

    public void SetChallengePromptText(string text) => IfAlive(Labels)?.ChallengePrompt = text;

    public void SetTitleText(string text) => IfAlive(Labels)?.Title = text;

    public void SetTopTitleText(string text) => IfAlive(Labels)?.TopTitle = text;

    public void SetMiddleTitleText(string text) => IfAlive(Labels)?.MiddleTitle = text;

    public void SetDetailedMessage(string text)
    {
        if (Alive(Labels))
        {
            IfAlive(_ageGateViewUI)?.SetDetailedMessageActive(true);
            Labels.DetailedMessage = text;
        }
    }

    protected override void OnCreated()
    {
        _waitTimer = new AutoTimer(0);
        _waitTimer.Completed += OnWaitTimerCompleted;
        Keypad = GetComponentInChildren<IAgeGateKeypad>(true);
        Labels = GetComponentInChildren<IAgeGateLabels>(true);
        AgeGateInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        OnConfigurationUpdated(AgeGateInitializer.Configuration);
    }

    protected override void OnEnabled() => RegisterDelegates();

    protected override void OnDisabled() => UnregisterDelegates();

    protected override void OnDestroyed()
    {
        Challenge?.DisableUI();
        _waitTimer.Dispose();
        _postWaitActions = null;
        AgeGateInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.Backspace))
        {
            Backspace();
        }
    }

    protected virtual void RegisterDelegates()
    {
        if (Alive(Keypad))
        {
            Keypad.ButtonReleased += OnButtonReleased;
            Keypad.OkButtonReleased += OnOkButtonPressed;
            Keypad.ResetInputButtonReleased += ClearUserInput;
        }
        if (Alive(_dropdown) && Alive(_dropdownConfirm))
        {
            _dropdownConfirm.Clicked += OnDropdownConfirmPressed;
        }
    }

    protected virtual void UnregisterDelegates()
    {
        if (Alive(Keypad))
        {
            Keypad.ButtonReleased -= OnButtonReleased;
            Keypad.OkButtonReleased -= OnOkButtonPressed;
            Keypad.ResetInputButtonReleased -= ClearUserInput;
        }
        if (Alive(_dropdownConfirm))
        {
            _dropdownConfirm.Clicked -= OnDropdownConfirmPressed;
        }
    }

    protected virtual void OnChallengeFailed()
    {
        Result = AgeGateChallengeResult.Failed;
        DisplayMessage("AGEGATE_FAIL", SignalResult);
    }

    protected virtual void OnChallengeRetry() => DisplayMessage("AGEGATE_TRY", InitializeChallenge);

    protected virtual void OnChallengeSucceeded()
    {
        Result = AgeGateChallengeResult.Success;
        DisplayMessage("AGEGATE_VALID", SignalResult);
    }

    protected virtual void OnButtonReleased(string value, string localizedValue)
    {
        if (string.IsNullOrEmpty(value) || !CanAppendToInput())
        {
            return;
        }
        UserInput.Append(value);
        LocalizedUserInput.Append(localizedValue);
        ShowInput();
        if (Challenge.ChallengeOnButtonPress)
        {
            AttemptChallenge(GetUserInput());
        }
    }

    private void ShowInput() => SetUserInputText(LocalizedUserInput.Length > 0 ? GetLocalizedUserInput() : GetUserInput());

    private void OnOkButtonPressed() => AttemptChallenge(GetUserInput());

    private void OnDropdownConfirmPressed() => AttemptChallenge(_dropdown.CurrentSelection);

    private void OnConfigurationUpdated(AgeGateConfiguration configuration)
    {
        if (Alive(configuration))
        {
            AgeGateConfiguration = configuration;
        }
    }

    private void OnChallengeResponseReceived(AgeGateChallengeResponse response)
    {
        ChallengeObserver?.OnChallengeResponseReceived(this, response);
        if (response is AgeGateChallengeResponse.Fail or AgeGateChallengeResponse.Retry && Challenge is not ExitGateChallenge)
        {
            IfAlive(_ageGateViewUI)?.DoFailFeedback();
        }
        switch (response)
        {
            case AgeGateChallengeResponse.Fail:
                OnChallengeFailed();
                break;
            case AgeGateChallengeResponse.Success:
                OnChallengeSucceeded();
                break;
            case AgeGateChallengeResponse.Retry:
                OnChallengeRetry();
                break;
        }
    }

    private void DisplayMessage(string key, Action then)
    {
        LockKeypad();
        if (ShowResultMessage)
        {
            ClearUserInput();
            var verdict = AgeGateUtilities.GetLocalizedText(key, key);
            SetUserInputText(verdict);
            if (!string.IsNullOrEmpty(Challenge.Title) && IfAlive(_ageGateViewUI)?.UserInputField is { } field && Alive(field) && !field.ActiveInHierarchy)
            {
                // Pictures and lists have no such field: there it takes the place of the question.
                SetTitleText(verdict);
            }
        }
        _postWaitActions = then;
        var delay = Challenge.MessageDisplayDelayDuration;
        _waitTimer.Duration = delay == AgeGateChallenge.GateDelay ? _messageDisplayDelayDuration : delay;
        _waitTimer.Start();
    }

    private void OnWaitTimerCompleted(ITimer timer) => _postWaitActions?.Invoke();

    private void SignalResult() => Guard.Raise(ResultReceived, Result);

    private ExitGateImageChallenge CreateExitGateImageChallenge()
    {
        var challenge = new ExitGateImageChallenge(_ageGateViewUI, AgeGateConfiguration.ExitGateImages, ChallengeParameters);
        ExitGateImageChallenge.SetShowESRBLogoInExitGate(_ageGateViewUI, AgeGateConfiguration.ShowESRBLogoInExitGate);
        return challenge;
    }

    private void ShowDebugAnswer(AgeGateChallenge challenge)
    {
        if (Alive(_ageGateViewUI))
        {
            _ageGateViewUI.DebugPromptText.SetDebugDisplay(challenge);
        }
    }

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_userInfo = null;
}
