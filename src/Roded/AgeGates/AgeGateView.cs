/*
 * Runs a gate from loading to its result. OnCreated finds the surface and limits input to one
 * finger; OnViewLoaded saves the random state, applies the parameters, chooses the kind and
 * activates the challenge; OpenView reports the opening. A result from AgeGate or a press on the
 * close button becomes a flow action, CLOSE or SUCCESS. CloseView detaches the handlers and hands
 * _result to the callback. The random state returns in OnViewClosed or, failing that, in
 * OnDestroyed.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.Analytics;
using Roded.Flow;
using Roded.Localization;
using Roded.Saving;
using Roded.Services;
using Roded.Touches;
using Roded.UI.Views;

namespace Roded.AgeGates;

/// <summary>
/// The screen that an <see cref="AgeGateBuilder"/> opens. It picks the kind of question, lets an <see cref="AgeGates.AgeGate"/> ask it,
/// and tells the builder how that ended. The game's random numbers go on afterwards as if there had been no gate.
/// </summary>
public class AgeGateView : ZUIView
{
    [Authored]
    protected AgeGate AgeGate;

    [NotAuthored]
    protected IAgeGateViewUi UI;

    private Action _opened;
    private Action<AgeGateChallengeResult> _closed;
    /// <summary>
    /// Starts as Cancelled, the enum's zero, so a gate closed without an answer reports that.
    /// </summary>
    private AgeGateChallengeResult _result;
    private AgeGateParameters _parameters = new(null);
    private SharedRandom.State? _randomState;
    /// <summary>
    /// Kept free of null, because its Length is what tells whether a place is known.
    /// </summary>
    private string _firingLocation = "";
    private string _location = "";

    public static AgeGateChallengeType ParseChallengeType(object value) => value switch
    {
        string name => AgeGate.GetChallengeType(name),
        AgeGateChallengeType type => type,
        _ => AgeGateChallengeType.Default,
    };

    /// <summary>Makes the questions unpredictable, except in a steered game, which must run the same way again.</summary>
    public static void ReseedRandom() => SharedRandom.Seed(SharedRandom.MakeSeparate().Next());

    /// <summary>
    /// An empty action or a missing flow manager makes this do nothing.
    /// </summary>
    public static void TriggerFlowAction(string action, Dictionary<string, object> parameters)
    {
        if (!string.IsNullOrEmpty(action))
        {
            FlowManager.Existing?.TriggerAction(action, parameters);
        }
    }

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        // Saved before the new seed, or the gate's own numbers would be taken for the game's.
        BackupRandomState();
        ReseedRandom();
        _parameters = new AgeGateParameters(parameters);
        _opened = _parameters.Opened;
        _closed = _parameters.Closed;
        _location = FromViewKey;
        if (parameters is not null)
        {
            Apply(_parameters);
        }
        // Comes after Apply, which sets the place that the choice looks up.
        SetChallengeType(DetermineAgeGateType());
        ActivateAgeGateChallenge();
        // Only an activated challenge can take a limit. Zero, a negative number or null keeps the
        // one it has.
        if (_parameters.MaxAttempts is { } attempts and > 0 && AgeGate.Challenge is { } challenge)
        {
            challenge.MaxRetryCount = attempts;
        }
        SendTelemetryAgeGateOpen();
        RegisterDelegates();
    }

    public override void OpenView(Dictionary<string, object> parameters)
    {
        base.OpenView(parameters);
        _opened?.Invoke();
    }

    public override void CloseView(Dictionary<string, object> parameters)
    {
        // Detached first, so that a late answer or press can't trigger a second action while the
        // screen closes.
        UnregisterDelegates();
        base.CloseView(parameters);
        SendTelemetryAgeGateClose();
        // Given back before the callback, which may open a screen that needs more than one finger.
        Input.SetOneFingerOnly(this, false);
        _closed?.Invoke(_result);
    }

    public void BackupRandomState() => _randomState = SharedRandom.Current;

    /// <summary>
    /// Works once for each backup. OnViewClosed and OnDestroyed may both call it, and without the
    /// null the second call would throw the game back to numbers it had already drawn.
    /// </summary>
    public void RestoreRandomState()
    {
        if (_randomState is { } state)
        {
            SharedRandom.Current = state;
            _randomState = null;
        }
    }

    /// <summary>The configuration's kind for this place, its kind for all places, or the one that was asked for.</summary>
    public AgeGateChallengeType DetermineAgeGateType()
    {
        if (!_parameters.ForceBuilderChallengeType && IfAlive(AgeGate.AgeGateConfiguration) is { } configuration)
        {
            // With Age for this place and Multiplication for all, Age wins; an override of Default
            // gives Multiplication; if both are Default, the caller's own kind is used.
            var type = _firingLocation.Length > 0 ? configuration.GetLocationOverride(_firingLocation) : configuration.AgeGateChallengeType;
            type = type == AgeGateChallengeType.Default ? configuration.AgeGateChallengeType : type;
            if (type != AgeGateChallengeType.Default)
            {
                return type;
            }
        }
        return _parameters.ChallengeType;
    }

    public void SetChallengeType(AgeGateChallengeType type) => AgeGate.ChallengeType = type;

    /// <summary>A question that can't be asked leaves the gate shut.</summary>
    public void ActivateAgeGateChallenge() => Guard.Run(AgeGate.ActivateChallenge, AgeGate);

    /// <summary>
    /// The setters from here on do nothing on a screen without its surface.
    /// </summary>
    public void SetChallengeMessageActive(bool isActive) => IfAlive(UI)?.ShowChallengeMessage = isActive;

    public void SetCloseButtonActive(bool isActive) => IfAlive(UI)?.ShowCloseButton = isActive;

    public void SetFullScreenCloseButtonEnabled(bool isEnabled) => IfAlive(UI)?.FullScreenCloseButtonEnabled = isEnabled;

    public void SetNoteMessageActive(bool isActive) => IfAlive(UI)?.ShowLeavingAppDisclaimer = isActive;

    public void SetShowTitle(bool isShown) => IfAlive(UI)?.ShowTitle = isShown;

    protected override void OnCreated()
    {
        base.OnCreated();
        UI = GetComponentInChildren<IAgeGateViewUi>(true);
        Input.SetOneFingerOnly(this, true);
        // Touches begun before the gate are dropped, so that a finger already down doesn't answer
        // it.
        TouchManager.Existing?.CancelAllTouches();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Activation may have brought no question. CLOSE then ends the gate with _result still
        // Cancelled.
        if (AgeGate.Challenge is null)
        {
            EngineLog.Error($"The gate has no question of the kind {AgeGate.ChallengeType}, so it stays shut.", this);
            TriggerFlowAction(FlowActionKeys.Close, null);
        }
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        RestoreRandomState();
    }

    protected override void OnDestroyed()
    {
        // A full screen that opens straight from here takes the gate away without closing it.
        Input.SetOneFingerOnly(this, false);
        RestoreRandomState();
        base.OnDestroyed();
    }

    private void Apply(AgeGateParameters given)
    {
        // Calls the setter only for a flag that was given, so a null leaves the present setting.
        static void IfGiven(bool? value, Action<bool> apply)
        {
            if (value is { } flag)
            {
                apply(flag);
            }
        }

        if (given.HasChallengeObserver)
        {
            AgeGate.ChallengeObserver = given.ChallengeObserver;
        }
        IfGiven(given.SaveBirthYear, value => AgeGate.SaveBirthYear = value);
        IfGiven(given.ShowChallengeMessage, SetChallengeMessageActive);
        IfGiven(given.ShowCloseButton, SetCloseButtonActive);
        IfGiven(given.FullScreenCloseButton, SetFullScreenCloseButtonEnabled);
        IfGiven(given.ShowResultMessage, value => AgeGate.ShowResultMessage = value);
        IfGiven(given.ShowLeavingNote, SetNoteMessageActive);
        IfGiven(given.ShowTitle, SetShowTitle);
        _firingLocation = given.FiringLocation ?? _firingLocation;
        if (given.HasChallengeParameters)
        {
            AgeGate.ChallengeParameters = given.ChallengeParameters;
        }
        const string LeavingApp = "AGEGATE_LEAVING_APP";
        // A given note that finds no localisation service shows its fallback, the key itself;
        // without a given note the fallback is null, for which AgeGateLabels hides the line.
        IfAlive(AgeGate.Labels)?.BottomTitle = given.HasNoteMessage
            ? AgeGateUtilities.GetLocalizedText(given.NoteMessage ?? LeavingApp, LeavingApp)
            : AgeGateUtilities.GetLocalizedText(LeavingApp, null);
        // The key is looked up as written, while GetLocalizedText changes keys to capitals.
        // Without a service LocalizedTitle stays as it was.
        if (given.TitleMessage is { Length: > 0 } title && CoreServices.TryGet<ILocalizationService>(out var service))
        {
            AgeGate.LocalizedTitle = service.GetText(title);
        }
    }

    private void RegisterDelegates()
    {
        AgeGate.ResultReceived += OnAgeGateResultReceived;
        IfAlive(UI)?.CloseButtonAction += OnCloseButtonReleased;
    }

    private void UnregisterDelegates()
    {
        AgeGate.ResultReceived -= OnAgeGateResultReceived;
        IfAlive(UI)?.CloseButtonAction -= OnCloseButtonReleased;
    }

    private void OnAgeGateResultReceived(AgeGateChallengeResult result)
    {
        // Stored before the action is triggered, because that may close the screen and CloseView
        // reads it.
        _result = result;
        // Parameter goes back as it came, so the caller can recognise its own request.
        var parameters = new AgeGateParameters(null) { Parameter = _parameters.Parameter, Result = result }.Table;
        // Failed and Cancelled leave by the same action; only the Result in the table tells them
        // apart.
        if (result != AgeGateChallengeResult.Success)
        {
            TriggerFlowAction(FlowActionKeys.Close, parameters);
            return;
        }
        if (_firingLocation.Length > 0)
        {
            SendTelemetryAgeGateSuccess();
        }
        TriggerFlowAction(FlowActionKeys.Success, parameters);
    }

    private void OnCloseButtonReleased() => TriggerFlowAction(FlowActionKeys.Close, null);

    private void SendTelemetryAgeGateOpen()
    {
        var place = _firingLocation.Length > 0 ? _firingLocation + "." : "";
        // For the place Shop and the kind Age this gives Shop.AgeGate.Age.Open, without a place
        // AgeGate.Age.Open.
        RodedTelemetry.LogEvent($"{place}AgeGate.{AgeGate.ChallengeType}.Open", null, ignoreWhitelist: true);
    }

    /// <summary>
    /// Sends AgeGate's own result, not _result. An unknown place falls back on the FromViewKey kept
    /// at loading, and a gate without a question counts 0 attempts.
    /// </summary>
    private void SendTelemetryAgeGateClose() => RodedTelemetry.LogEvent("AgeGate", new()
    {
        ["result"] = AgeGate.Result.ToString(),
        ["type"] = AgeGate.ChallengeType.ToString(),
        ["location"] = _firingLocation.Length > 0 ? _firingLocation : _location,
        ["failedAttempts"] = (AgeGate.Challenge?.AttemptsCount ?? 0).ToString(CultureInfo.InvariantCulture),
    }, ignoreWhitelist: false);

    private void SendTelemetryAgeGateSuccess()
    {
        // Without a save there is no count to raise, so neither the log nor the user property is
        // written.
        if (SaveManager.Instance is not { } saves)
        {
            return;
        }
        var key = "AGE_GATE_SUCCESSES_" + _firingLocation;
        // A place never passed loads 0, so its first success is stored as 1.
        var count = saves.Load(key, 0) + 1;
        saves.Save(key, count, true);
        EngineLog.Info($"Times age gate at {_firingLocation} has been passed successfully: {count}");
        // The third success at Shop sets Shop_AgeGateSuccess to 3.
        RodedTelemetry.SetUserProperties(new Dictionary<string, string> { [_firingLocation + "_AgeGateSuccess"] = count.ToString(CultureInfo.InvariantCulture) });
    }

    /// <summary>
    /// Both words go to the flow manager as they stand; CLOSE serves cancelling, failure and the
    /// close button alike.
    /// </summary>
    public static class FlowActionKeys
    {
        public const string Close = "CLOSE";
        public const string Success = "SUCCESS";
    }

    /// <summary>The names of this screen's parameters in the flow.</summary>
    public static class FlowParameterKeys
    {
        public const string Style = "STYLE";
        public const string MaxAttempts = "MAX_ATTEMPTS";
        public const string SaveBirthyear = "SAVE_BIRTHYEAR";
        public const string ShowChallengeMessage = "SHOW_CHALLENGE_MESSAGE";
        public const string ShowTitle = "SHOW_TITLE";
        public const string ShowCloseButton = "SHOW_CLOSE_MESSAGE";
        public const string ShowResultMessage = "SHOW_RESULT_MESSAGE";
        public const string ShowLeavingNote = "SHOW_NOTE_MESSAGE";
        public const string FullScreenCloseButton = "FULL_SCREEN_CLOSE_BUTTON";
        public const string ChallengeParameters = "CHALLENGE_PARAMETERS";
        public const string NoteMessage = "NOTE_MESSAGE";
        public const string ForceBuilderChallengeType = "FORCE_BUILDER_CHALLENGE_TYPE";
        public const string TitleMessage = "TITLE_MESSAGE";
        public const string ChallengeObserver = "CHALLENGE_OBSERVER";
        public const string ChallengeType = "CHALLENGE_TYPE";

        /// <summary>Names the place that asked; only callers set it.</summary>
        public const string AgeGateFiringLocation = "AGE_GATE_FIRING_LOCATION";

        /// <summary>Comes back with the result.</summary>
        public const string Parameter = "PARAMETER";
        public const string Result = "RESULT";

        /// <summary>
        /// These entries hold delegates, so only code can fill them, as AgeGateBuilder does.
        /// </summary>
        public static class Actions
        {
            public const string Closed = "CLOSED_ACTION";
            public const string Opened = "OPENED_ACTION";
        }
    }
}
