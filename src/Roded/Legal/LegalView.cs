/*
 * Leads the player through the legal notice and then triggers the flow action it was given.
 * Opening it picks the legacy or the modern path from the configuration; if no notice is due,
 * either path goes straight to OnClose. The modern path may first put up an age gate, which leads
 * to the notice only on success. Confirming the notice may ask for a grown-up, then records the
 * answer and ends in OnClose, as closing the dialog does. The fields belong to one opening, and
 * _isDone keeps the flow from being triggered twice.
 */
using System.Globalization;
using Engine;
using Roded.AgeGates;
using Roded.Analytics;
using Roded.Flow;
using Roded.UI.Views.Dialogs;
using Roded.UserData;

namespace Roded.Legal;

/// <summary>An invisible screen on the way to another one: it shows the notice for grown-ups if that is due, and then goes on.</summary>
public sealed class LegalView : View
{
    /// <summary>The parameter that says how to go on.</summary>
    public const string NextActionKey = "NEXT_ACTION";

    private string _actionKey;
    /// <summary>
    /// Set only on the modern path, before the gate, so the reported duration includes the time
    /// spent on the gate.
    /// </summary>
    private float _internalStartTime;
    private bool _isModernPopup;
    private bool _isDone;
    /// <summary>
    /// The screen of the gate while its back behaviour is changed; null at other times, which makes
    /// ForgetBack harmless to call without one.
    /// </summary>
    private ViewNode _gateNode;
    private bool _didGateExitOnBack;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _actionKey = GetParameter(NextActionKey) as string;
        // Must be cleared before a popup is chosen, because both paths can call OnClose at once,
        // and a flag left from an earlier opening would stop the flow there.
        _isDone = false;
        // A missing configuration doesn't match the pattern, so it counts as legacy.
        _isModernPopup = LegalRequirementsManager.Configuration is { UseNewPopup: true };
        if (_isModernPopup)
        {
            _internalStartTime = (float)Clock.Now;
            ShowModernPopup();
        }
        else
        {
            ShowLegacyPopup();
        }
    }

    private void ShowLegacyPopup()
    {
        if (!LegalRequirementsManager.ShouldShowPopup())
        {
            OnClose();
            return;
        }
        var builder = CreateDialog();
        builder.MessageText = LegalRequirementsManager.Configuration.MessageKey;
        // Created only for its effect: it writes through to the FlowParameters of the builder, so
        // the variable itself isn't needed.
        _ = new LegalPromptParameters(builder.FlowParameters) { IsPlain = true };
        Show(builder);
    }

    /// <summary>
    /// Three outcomes: nothing is due and the flow goes on, a gate comes first, or the notice shows
    /// at once. In the last case the question for a grown-up is put off until the notice is
    /// confirmed.
    /// </summary>
    private void ShowModernPopup()
    {
        if (!LegalRequirementsManager.ShouldShowUpdate())
        {
            OnClose();
        }
        else if (LegalRequirementsManager.Configuration.UseAgeGate)
        {
            ShowGate();
        }
        else
        {
            ShowNotice();
        }
    }

    // The gate comes back until it is answered, so that nobody gets past it.
    private void ShowGate()
    {
        var instruction = LegalRequirementsManager.HasSeenLegalPrompt() ? "UPDATE_MESSAGE_GROWNUP_REQUIRED" : "FIRST_MESSAGE_GROWNUP_REQUIRED";
        var gate = new AgeGateBuilder
        {
            ChallengeObserver = new LegalAgeGateChallengeObserver { InstructionKey = instruction },
            TitleMessage = instruction,
            ChallengeType = AgeGateChallengeType.Multiplication,
            // Other kinds may allow only so many attempts, and the start of the game would stand still.
            ForceBuilderChallengeType = true,
            MaxAttempts = int.MaxValue,
            ShowCloseButton = false,
            ShowLeavingAgeGate = false,
            FullScreenCloseButtonEnabled = false,
        };
        // The back behaviour can only be changed once the gate's screen is the current one, hence
        // on Opened and not before ShowAgeGate.
        gate.Opened += LetBackQuit;
        // Back is restored before the result is looked at, since both branches open another
        // screen. Any result but Success builds a new gate, so the handlers are attached once to
        // each builder.
        gate.Closed += result =>
        {
            ForgetBack();
            if (result == AgeGateChallengeResult.Success)
            {
                ShowNotice();
            }
            else
            {
                ShowGate();
            }
        };
        gate.ShowAgeGate();
    }

    /// <summary>
    /// Lets the back button leave the app from the gate, which has no close button and would
    /// otherwise come back without end.
    /// </summary>
    private void LetBackQuit()
    {
        _gateNode = FlowManager.Existing?.CurrentViewNode;
        // The right side is read before anything is assigned, so the field gets the old value and
        // the node gets true. Two separate statements in the wrong order would lose the old value.
        if (_gateNode is not null)
        {
            (_didGateExitOnBack, _gateNode.ExitsOnBack) = (_gateNode.ExitsOnBack, true);
        }
    }

    // Later gates open the same screen, and must not find this one's callback.
    private void ForgetBack()
    {
        _gateNode?.ExitsOnBack = _didGateExitOnBack;
        _gateNode = null;
    }

    /// <summary>
    /// Chooses the text by rank: word of the saves first, then the update message, then the full
    /// modern message. The update message needs a player for whom neither the first popup nor an
    /// agreement is outstanding, and a key that has a text in the current language; failing one of
    /// these, the full message is shown.
    /// </summary>
    private void ShowNotice()
    {
        var configuration = LegalRequirementsManager.Configuration;
        var builder = CreateDialog();
        var updateKey = configuration.GetUpdateMessageKey();
        var isUpdate = !LegalRequirementsManager.ShouldShowPopup() && !LegalRequirementsManager.IsAgreementMissing(configuration)
            && !string.IsNullOrEmpty(updateKey) && !string.IsNullOrEmpty(LegalRequirementsManager.GetLocalizedText(updateKey, null));
        builder.MessageText = LegalRequirementsManager.IsToTellOfSaves ? LegalRequirementsManager.SavesMessageKey : isUpdate ? updateKey : configuration.ModernMessageKey;
        Show(builder);
    }

    /// <summary>
    /// Builds what both kinds of notice share. The caller sets MessageText afterwards, which works
    /// because the Confirmed handler reads it only when the player confirms.
    /// </summary>
    private DialogBuilder CreateDialog()
    {
        var configuration = LegalRequirementsManager.Configuration;
        var builder = new DialogBuilder { FlowAction = "GO_TO_LEGAL_PROMPT", IsLocalized = true, TitleText = configuration.TitleKey, IsCloseButtonActive = configuration.ShowCloseButton };
        _ = new LegalPromptParameters(builder.FlowParameters) { Configuration = configuration };
        builder.Closed += OnClose;
        // Only a grown-up may confirm the notice: a child taps everything, and the notice would never come back.
        builder.Confirmed += () =>
        {
            // A parent agrees only to the data that the message has named.
            var told = _isModernPopup ? LegalRequirementsManager.GetMessage(builder.MessageText).Told : SharedData.Nothing;
            var isOfSaves = builder.MessageText == LegalRequirementsManager.SavesMessageKey;
            // Asks for a grown-up here unless the modern gate has already done so. With a modern
            // popup and UseAgeGate true, the first argument is false || false, so there is no
            // second question; a legacy popup passes true whatever UseAgeGate says.
            LegalPages.AskFirst(!_isModernPopup || !configuration.UseAgeGate, isOfSaves ? OnToldOfSaves : () => OnConfirmed(told), isLeaving: false);
        };
        return builder;
    }

    private static void Show(DialogBuilder builder)
    {
        LegalPopupTelemetry.LogEvent("LegalPopup.PopupShown", null);
        builder.ShowDialog();
    }

    /// <summary>
    /// Stores only that the player was told of the saves; it records no agreement and sends no
    /// closing event, unlike OnConfirmed.
    /// </summary>
    private void OnToldOfSaves()
    {
        LegalRequirementsManager.OnToldOfSaves();
        OnClose();
    }

    /// <summary>
    /// Marks the notice as shown and stores the agreement before the flow goes on, so that what
    /// follows finds both in place. For a legacy notice, told is SharedData.Nothing.
    /// </summary>
    private void OnConfirmed(SharedData told)
    {
        LegalRequirementsManager.SaveLastShown();
        Sharing.Agree(told);
        if (_isModernPopup)
        {
            // The duration is cut to a whole number: a start at 10.0 and an end at 17.9 give "7".
            // The invariant culture keeps the digits the same on each device.
            RodedTelemetry.LogEvent("CloseLegalPopup", new()
            {
                ["nb_eula_tapped"] = Text(LegalRequirementsManager.TimesLinkWasClicked(LinkTag.Eula)),
                ["nb_privacy_tapped"] = Text(LegalRequirementsManager.TimesLinkWasClicked(LinkTag.PrivacyPolicy)),
                ["duration"] = Text((int)(Clock.Now - _internalStartTime)),
            }, ignoreWhitelist: true);
        }
        OnClose();

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    // Is called once, although confirming also closes the notice.
    private void OnClose()
    {
        if (_isDone)
        {
            return;
        }
        _isDone = true;
        if (string.IsNullOrEmpty(_actionKey))
        {
            EngineLog.Error($"The notice doesn't know how to go on: it was given no {NextActionKey}.", this);
        }
        // Without an action it falls back to Close, so that the player isn't left on an invisible
        // screen.
        FlowManager.Existing?.TriggerAction(string.IsNullOrEmpty(_actionKey) ? DialogPromptView.FlowActions.Close : _actionKey);
    }
}
