/*
 * Shows the rating dialog and leads a confirmed answer either straight to the store or through an
 * age gate first. With the gate, Rate runs only after it has succeeded, and a failed gate closes
 * the dialog without rating.
 */
using System;
using Engine.Objects;
using Roded.AgeGates;
using Roded.UI.Views.Dialogs;

namespace Roded.Ratings;

/// <summary>Asks for a rating of the game, and makes sure that a grown-up answers.</summary>
public sealed class RateThisAppDialogBuilder
{
    public event Action Closed;

    public bool UseAgeGate { get; set; } = true;

    public int MaxAgeGateAttempts { get; set; } = 2;

    public void Show()
    {
        var builder = new DialogBuilder
        {
            FlowAction = "GO_TO_RATE_PROMPT",
            IsLocalized = true,
            TitleText = "RATE_APP_BTN",
            MessageText = "RATE_THIS_APP_MSG",
            ConfirmButtonText = "RATE_THIS_APP_YES",
            IsInternetEnabled = true,
        };
        builder.Confirmed += OnConfirmed;
        // Closed is read when the dialog closes, so handlers added after Show are called too.
        builder.Closed += () => Guard.Raise(Closed);
        builder.ShowDialog();
    }

    private static void Rate()
    {
        // The manager opens the page and marks the app as rated before the dialog closes.
        RateThisAppManager.Existing?.HandleRateItPressed();
        Close();
    }

    private static void Close() => DialogBuilder.TriggerFlowAction(DialogPromptView.FlowActions.Close, null);

    private void OnConfirmed()
    {
        if (!UseAgeGate)
        {
            Rate();
            return;
        }
        var gate = new AgeGateBuilder { MaxAttempts = MaxAgeGateAttempts };
        gate.Failed += Close;
        gate.Succeeded += Rate;
        gate.ShowAgeGate();
    }
}
