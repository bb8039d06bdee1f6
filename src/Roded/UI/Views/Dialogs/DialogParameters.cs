/*
 * Gives typed access to the table of keys and values that travels through the flow to a dialog.
 * DialogBuilder fills the properties and passes on the table, after laying its own FlowParameters
 * over it; DialogPromptView wraps the table it receives and reads the same properties. Both sides
 * meet in the key constants of DialogPromptView.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using Roded.UI.Styles;
using Keys = Roded.UI.Views.Dialogs.DialogPromptView.FlowParameterKeys;

namespace Roded.UI.Views.Dialogs;

/// <summary>What a dialog is handed.</summary>
public class DialogParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    public ZUIStyleResource Style { get => Get<ZUIStyleResource>(Keys.Style); set => Set(Keys.Style, value); }

    /// <summary>
    /// Maps the text of a button, or its key when localized, to what pressing it does.
    /// </summary>
    public Dictionary<string, Action> DynamicButtons { get => Get<Dictionary<string, Action>>(Keys.DynamicButtons); set => Set(Keys.DynamicButtons, value); }

    /// <summary>
    /// DialogPromptView moves the live ones among these under its message container.
    /// </summary>
    public List<RectTransform> DynamicContent { get => Get<List<RectTransform>>(Keys.DynamicContent); set => Set(Keys.DynamicContent, value); }

    public bool IsBackgroundButtonEnabled { get => Get<bool>(Keys.IsBackgroundButtonEnabled); set => Set(Keys.IsBackgroundButtonEnabled, value); }

    public bool IsOverlayEnabled { get => Get<bool>(Keys.IsOverlayEnabled); set => Set(Keys.IsOverlayEnabled, value); }

    /// <summary>The texts are keys.</summary>
    public bool IsLocalized { get => FindFlag(Keys.IsLocalized) ?? false; set => Set(Keys.IsLocalized, value); }

    public bool IsCloseButtonActive { get => Get<bool>(Keys.IsCloseButtonActive); set => Set(Keys.IsCloseButtonActive, value); }

    /// <summary>
    /// Has an effect only if a reachability instance exists when the view is loaded.
    /// </summary>
    public bool IsInternetEnabled { get => Get<bool>(Keys.IsInternetEnabled); set => Set(Keys.IsInternetEnabled, value); }

    /// <summary>
    /// DialogBuilder sets this when there is a listener or a text for the button, so either is
    /// enough to show it.
    /// </summary>
    public bool IsConfirmButtonEnabled { get => Get<bool>(Keys.IsConfirmButtonEnabled); set => Set(Keys.IsConfirmButtonEnabled, value); }

    public bool IsCancelButtonEnabled { get => Get<bool>(Keys.IsCancelButtonEnabled); set => Set(Keys.IsCancelButtonEnabled, value); }

    /// <summary>
    /// May be null, which DialogPromptView allows for in all four handlers.
    /// </summary>
    public Action Cancelled { get => Find<Action>(Keys.Actions.Cancelled); set => Set(Keys.Actions.Cancelled, value); }

    public Action Closed { get => Find<Action>(Keys.Actions.Closed); set => Set(Keys.Actions.Closed, value); }

    public Action Confirmed { get => Find<Action>(Keys.Actions.Confirmed); set => Set(Keys.Actions.Confirmed, value); }

    public Action Opened { get => Find<Action>(Keys.Actions.Opened); set => Set(Keys.Actions.Opened, value); }

    /// <summary>
    /// The setter may be given null, as DialogBuilder does for a text that wasn't set, but
    /// DialogPromptView reads the length of each text without a check.
    /// </summary>
    public string NoButton { get => GetText(Keys.Text.NoButton); set => Set(Keys.Text.NoButton, value); }

    public string YesButton { get => GetText(Keys.Text.YesButton); set => Set(Keys.Text.YesButton, value); }

    public string Message { get => GetText(Keys.Text.Message); set => Set(Keys.Text.Message, value); }

    public string ScrollableMessage { get => GetText(Keys.Text.ScrollableMessage); set => Set(Keys.Text.ScrollableMessage, value); }

    public string Title { get => GetText(Keys.Text.Title); set => Set(Keys.Text.Title, value); }

    /// <summary>Negative for the usual one.</summary>
    public int TextSizeOverride { get => Get<int>(Keys.Text.SizeOverride); set => Set(Keys.Text.SizeOverride, value); }
}
