/*
 * Bundles callbacks of the game into one event that a settings button can raise. ResetHandler puts
 * a confirmation dialog before them, so they run only from its confirm callback. Both answers
 * close the dialog through a named flow action, which TriggerFlowAction passes to the flow
 * manager.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using Roded.UI.Views.Dialogs;

namespace Roded.Settings;

/// <summary>Lets the game say what a button of the settings does.</summary>
public class SettingsFunctionHandler
{
    /// <summary>
    /// A null array gives a handler without actions, and a null entry adds nothing to the event.
    /// </summary>
    public SettingsFunctionHandler(params Action[] actions)
    {
        foreach (var action in actions ?? [])
        {
            Actions += action;
        }
    }

    public event Action Actions;

    /// <summary>
    /// An empty action name or a missing flow manager makes this do nothing, without an error.
    /// </summary>
    public static void TriggerFlowAction(string action, Dictionary<string, object> parameters)
    {
        if (!string.IsNullOrEmpty(action))
        {
            FlowManager.Existing?.TriggerAction(action, parameters);
        }
    }

    public void InvokeActions() => Guard.Raise(Actions);
}

/// <summary>Forgets everything, once somebody has confirmed that.</summary>
public sealed class ResetHandler(params Action[] actions) : SettingsFunctionHandler(actions)
{
    public void ShowConfirmationPrompt()
    {
        var builder = new DialogBuilder
        {
            IsLocalized = true,
            CancelButtonText = LocalizationKeys.CancelButtonText,
            ConfirmButtonText = LocalizationKeys.ConfirmButtonText,
            MessageText = LocalizationKeys.MessageText,
        };
        builder.Cancelled += static () => TriggerFlowAction(FlowActions.Close, null);
        builder.Confirmed += () =>
        {
            // Close is triggered first, so it has been asked for before the game's own actions
            // begin.
            TriggerFlowAction(FlowActions.Close, null);
            InvokeActions();
        };
        builder.ShowDialog();
    }

    public static class FlowActions
    {
        public const string Close = "CLOSE";
    }

    public static class LocalizationKeys
    {
        public const string CancelButtonText = "CANCEL_BUTTON_MSG";
        public const string ConfirmButtonText = "CONFIRM_BUTTON_MSG";
        public const string MessageText = "RESET_ALL_CONFIRM_MSG";
    }
}
