using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Extensions;
using Roded.Flow;
using Roded.UI.Styles;

namespace Roded.UI.Views.Dialogs;

/// <summary>Describes a question or a message, and shows it. Pressing a button doesn't close it; the handler does.</summary>
public sealed class DialogBuilder
{
    private readonly Dictionary<string, Action> _dynamicButtons = new(StringComparer.Ordinal);
    private readonly List<RectTransform> _dynamicContent = [];

    public event Action Cancelled;
    public event Action Closed;
    public event Action Confirmed;
    public event Action Opened;

    public ZUIStyleResource Style { get; set; }

    public bool IsBackgroundButtonEnabled { get; set; } = true;

    public bool IsOverlayEnabled { get; set; } = true;

    /// <summary>The texts are keys.</summary>
    public bool IsLocalized { get; set; }

    public string CancelButtonText { get; set; }

    public string ConfirmButtonText { get; set; }

    public string FlowAction { get; set; } = "GO_TO_DIALOG_PROMPT";

    public string MessageText { get; set; }

    public string ScrollMessageText { get; set; }

    public string TitleText { get; set; }

    /// <summary>The largest letters on a phone; negative for the usual ones.</summary>
    public int TextSizeOverride { get; set; } = -1;

    /// <summary>Reach the dialog beside what is said here, and win.</summary>
    public Dictionary<string, object> FlowParameters { get; } = new(StringComparer.OrdinalIgnoreCase);

    public bool IsCloseButtonActive { get; set; } = true;

    /// <summary>The dialog says when the internet is gone, and can't be confirmed then.</summary>
    public bool IsInternetEnabled { get; set; }

    /// <summary>One more button; of two with the same text the first stays.</summary>
    public void AddButton(string text, Action action)
    {
        if (!string.IsNullOrEmpty(text) && action is not null)
        {
            _dynamicButtons.TryAdd(text, action);
        }
    }

    /// <summary>Something that stands under the message.</summary>
    public void AddContent(RectTransform content)
    {
        if (Alive(content))
        {
            _dynamicContent.Add(content);
        }
    }

    /// <summary>The same from a template, for those who can't read yet.</summary>
    internal void AddPicture(string path)
    {
        if (Resources.Load<SceneObject>(path) is { } picture && Alive(picture))
        {
            AddContent((RectTransform)Instantiate(picture).Transform);
        }
    }

    public void ShowDialog() => TriggerFlowAction(FlowAction, CreateFlowParameters());

    public Dictionary<string, object> CreateFlowParameters()
    {
        var parameters = new DialogParameters(null)
        {
            Style = Style,
            DynamicButtons = _dynamicButtons,
            DynamicContent = _dynamicContent,
            IsBackgroundButtonEnabled = IsBackgroundButtonEnabled,
            IsOverlayEnabled = IsOverlayEnabled,
            IsLocalized = IsLocalized,
            IsCloseButtonActive = IsCloseButtonActive,
            IsInternetEnabled = IsInternetEnabled,
            IsConfirmButtonEnabled = Confirmed is not null || !string.IsNullOrEmpty(ConfirmButtonText),
            IsCancelButtonEnabled = Cancelled is not null || !string.IsNullOrEmpty(CancelButtonText),
            // Listeners that are added later still hear of it.
            Cancelled = () => Cancelled?.Invoke(),
            Closed = () => Closed?.Invoke(),
            Confirmed = () => Confirmed?.Invoke(),
            Opened = () => Opened?.Invoke(),
            NoButton = CancelButtonText,
            YesButton = ConfirmButtonText,
            Message = MessageText,
            ScrollableMessage = ScrollMessageText,
            Title = TitleText,
            TextSizeOverride = TextSizeOverride,
        };
        parameters.Table.AddRange(FlowParameters, overwrite: true);
        return parameters.Table;
    }

    public static void TriggerFlowAction(string action, Dictionary<string, object> parameters)
    {
        if (!string.IsNullOrEmpty(action))
        {
            FlowManager.Existing?.TriggerAction(action, parameters);
        }
    }
}
