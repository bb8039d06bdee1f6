/*
 * Runs one of two paths depending on whether the internet can be reached. EvaluateConnectivity
 * calls the first callback at once and returns true, or opens a dialog through the flow and
 * returns false. In the second case the other callback is not called here but hung on the dialog's
 * Closed event.
 */
using System;
using System.Collections.Generic;
using Roded.Flow;
using Roded.Networking;

namespace Roded.UI.Views.Dialogs;

/// <summary>Does what needs the internet, or says that there is none.</summary>
public static class NetworkReachabilityDialog
{
    public static bool EvaluateConnectivity(Action onReachable, Action onUnreachable)
    {
        if (IsNetworkReachable())
        {
            onReachable?.Invoke();
            return true;
        }
        ShowNetworkUnreachable(onUnreachable);
        return false;
    }

    /// <summary>
    /// Without an instance to ask, the answer is false, so callers get the dialog rather than an
    /// exception.
    /// </summary>
    public static bool IsNetworkReachable() => RodedInternetReachability.Instance?.IsInternetReachable ?? false;

    public static void ShowNetworkUnreachable(Action onClosed)
    {
        var builder = new DialogBuilder
        {
            IsLocalized = true,
            ConfirmButtonText = LocalizationKeys.DialogConfirmButton,
            MessageText = LocalizationKeys.NetworkUnreachableDialogMessage,
            TitleText = LocalizationKeys.NetworkUnreachableDialogTitle,
        };
        // Confirming only sends the flow's Close action; onClosed hangs on Closed, not on the
        // button.
        builder.Confirmed += static () => TriggerFlowAction(DialogPromptView.FlowActions.Close, null);
        builder.Closed += onClosed;
        builder.AddPicture("UI/Dialogs/NoInternet");
        TriggerFlowAction(builder.FlowAction, builder.CreateFlowParameters());
    }

    public static void TriggerFlowAction(string action, Dictionary<string, object> parameters) => FlowManager.Instance.TriggerAction(action, parameters);

    private static class LocalizationKeys
    {
        public const string DialogConfirmButton = "CONFIRM_BUTTON_MSG";
        public const string NetworkUnreachableDialogMessage = "NO_INTERNET2_POPUP_MSG_2";
        public const string NetworkUnreachableDialogTitle = "NO_INTERNET2_POPUP_MSG";
    }
}
