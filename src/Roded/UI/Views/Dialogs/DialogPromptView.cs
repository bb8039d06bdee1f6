/*
 * Turns the parameter table of a dialog into visible buttons, texts and extra content.
 * OnViewLoaded wraps the table in _given, which the setup methods read, then sets up the buttons,
 * the content and, if asked, the watch on the internet. Button presses call the stored handlers,
 * while the close button triggers the flow's close action. The watch ends when the view closes or
 * is destroyed.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Flow;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Localization.Locales;
using Roded.Networking;
using Roded.Services;
using Roded.UI.Transitions;

namespace Roded.UI.Views.Dialogs;

/// <summary>Shows what a <see cref="DialogBuilder"/> describes.</summary>
public class DialogPromptView : ZUIView
{
    /// <summary>
    /// Upper limit for letters when no override is given.
    /// </summary>
    private const int PhoneTextSize = 50;
    private const float LargestPhoneInches = 6;

    [Authored]
    private ZUIButton _backgroundButton;

    [Authored]
    private ZUIButton _cancelButton;

    [Authored]
    private ZUIButton _closeButton;

    /// <summary>
    /// Also the template for the dynamic buttons, which can't be made without it.
    /// </summary>
    [Authored]
    private ZUIButton _confirmButton;

    [Authored]
    private ZUIText _message;

    [Authored]
    private ZUITextContent _scrollableMessage;

    [Authored]
    private ZUIText _title;

    [Authored]
    private RectTransform _buttonsContainer;

    /// <summary>
    /// Holds the dynamic content too, so it can be visible without a message.
    /// </summary>
    [Authored]
    private RectTransform _messageContainer;

    [Authored]
    private RectTransform _scrollableMessageContainer;

    [Authored]
    private RectTransform _titleContainer;

    [Authored]
    private SceneObject _overlay;

    /// <summary>What shrinks away when the dialog closes.</summary>
    [Authored]
    private Transform _panel;

    /// <summary>A dialog over which another screen opened goes away with it.</summary>
    [Authored]
    private bool _shouldCloseOnFocusGain = true;

    /// <summary>
    /// Starts with a wrapper around no table, so that a locale change before loading finds
    /// something to read.
    /// </summary>
    private DialogParameters _given = new(null);
    private Action _cancelled;
    private Action _closed;
    private Action _confirmed;
    private Action _opened;

    public ZUIText MessageText => _message;

    private bool FollowsInternet => _given.IsInternetEnabled && !RodedInternetReachability.IsInstanceNull;

    /// <summary>
    /// The size must be above the limit, so exactly 6 is still a phone, and so is a device without
    /// a known display.
    /// </summary>
    public static bool IsTablet()
        => CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>() is { ContentPhysicalSize: > LargestPhoneInches };

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        _given = new DialogParameters(parameters);
        // Cancelled and closed handlers join those already held, and adding null changes nothing.
        // A confirmed or opened handler replaces the held one, but only if one is given.
        _cancelled += _given.Cancelled;
        _closed += _given.Closed;
        _confirmed = _given.Confirmed ?? _confirmed;
        _opened = _given.Opened ?? _opened;
        SetUpButtons();
        SetUpContent();
        if (FollowsInternet)
        {
            RodedInternetReachability.Instance.ReachabilityChanged += OnNetworkReachabilityChanged;
        }
    }

    protected virtual void OnCloseButtonReleased(IZUIButton button) => DialogBuilder.TriggerFlowAction(FlowActions.Close, null);

    protected override void OnCreated()
    {
        base.OnCreated();
        SetText(_confirmButton, "", false);
        SetText(_cancelButton, "", false);
        SetText(_message, "", false);
        SetText(_title, "", false);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _opened?.Invoke();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        // With A as FromViewKey, focus that comes while A was last active leaves the dialog open;
        // if another view B was last active, the dialog closes.
        if (_shouldCloseOnFocusGain && FlowManager.Existing is { } flow && flow.LastActiveViewKey != FromViewKey)
        {
            DialogBuilder.TriggerFlowAction(FlowActions.Close, null);
        }
    }

    /// <summary>
    /// The base sequence is handed over as a callback, so closing goes on only when PopAway calls
    /// it.
    /// </summary>
    protected override void StartClosingSequence() => _panel.PopAway(base.StartClosingSequence);

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        _closed?.Invoke();
        StopFollowingInternet();
    }

    protected override void OnLocaleUpdated(Locale locale)
    {
        base.OnLocaleUpdated(locale);
        // The scrollable message holds a string that was already translated, not a key, so it has
        // to be looked up again in the new language.
        if (_given.IsLocalized)
        {
            SetUpScrollableMessage();
        }
    }

    protected override void OnDestroyed()
    {
        // A full screen that opens straight from here takes the dialog away without closing it.
        StopFollowingInternet();
        base.OnDestroyed();
    }

    /// <summary>
    /// Null leaves the label untouched, while an empty string clears it; callers rely on this
    /// difference.
    /// </summary>
    private static void SetText(ZUIText label, string value, bool isKey)
    {
        if (!Alive(label) || value is null)
        {
            return;
        }
        if (isKey)
        {
            label.SetLocalizationKey(value);
        }
        else
        {
            label.SetValue(value);
        }
    }

    private static void SetText(ZUIButton button, string value, bool isKey) => SetText(IfAlive(button)?.Text, value, isKey);

    private static void SetMaxSize(ZUIText label, float size)
    {
        // Tablets keep the size limit set on the label itself.
        if (Alive(label) && !IsTablet())
        {
            label.MaxSize = size;
        }
    }

    private static void SetActive(SceneObject thing, bool isActive)
    {
        if (Alive(thing))
        {
            thing.SetActive(isActive);
        }
    }

    private static void SetActive(SceneComponent part, bool isActive) => SetActive(IfAlive(part)?.SceneObject, isActive);

    private static void Listen(ZUIButton button, Action<IZUIButton> handler)
    {
        if (Alive(button))
        {
            // Removing first keeps the handler from being attached twice when the view is loaded
            // again; removing one that isn't there does nothing.
            button.Released -= handler;
            button.Released += handler;
        }
    }

    private void SetUpButtons()
    {
        if (Alive(_backgroundButton))
        {
            // Switches only the component, so the background object itself stays active.
            _backgroundButton.ComponentEnabled = _given.IsBackgroundButtonEnabled;
        }
        SetActive(_closeButton, _given.IsCloseButtonActive);
        Listen(_closeButton, OnCloseButtonReleased);

        var more = _given.DynamicButtons;
        // The pattern also matches null. With no cancel, confirm or dynamic button, the whole
        // container is hidden and no button needs setting up.
        if (!_given.IsCancelButtonEnabled && !_given.IsConfirmButtonEnabled && more is not { Count: > 0 })
        {
            SetActive(_buttonsContainer, false);
            return;
        }
        // The copies must be made before the confirm button is set up, because that may deactivate
        // it, and a copy of an inactive object would be inactive as well.
        foreach (var (text, action) in more ?? [])
        {
            CreateButton(text, action);
        }
        SetUpButton(_cancelButton, _given.IsCancelButtonEnabled, _given.NoButton, OnCancelButtonReleased);
        SetUpButton(_confirmButton, _given.IsConfirmButtonEnabled, _given.YesButton, OnConfirmButtonReleased);
    }

    private void SetUpButton(ZUIButton button, bool isShown, string text, Action<IZUIButton> handler)
    {
        if (!isShown)
        {
            SetActive(button, false);
            return;
        }
        // Without a text the label keeps what it has, but the handler is still attached.
        if (text.Length > 0)
        {
            SetText(button, text, _given.IsLocalized);
            SetMaxSize(IfAlive(button)?.Text, TextSize());
        }
        Listen(button, handler);
    }

    private void CreateButton(string text, Action action)
    {
        if (string.IsNullOrEmpty(text) || action is null || !Alive(_confirmButton))
        {
            return;
        }
        // The copy goes under the same parent as the confirm button, so it stands among the other
        // buttons.
        var copy = Instantiate(_confirmButton.SceneObject, _confirmButton.Transform.Parent);
        copy.Name = text + "Button";
        var button = copy.GetComponent<ZUIButton>();
        // The action takes no argument, so the pressed button is dropped.
        button.Released += _ => action();
        SetText(button, text, _given.IsLocalized);
    }

    private void SetUpContent()
    {
        // Comes before the dynamic content, because Show hides the container when the message is
        // empty.
        Show(_message, _messageContainer, _given.Message);
        Show(_title, _titleContainer, _given.Title);
        SetUpScrollableMessage();
        if (Alive(_messageContainer))
        {
            foreach (var content in _given.DynamicContent ?? [])
            {
                if (Alive(content))
                {
                    // The content keeps its local placement and takes it relative to the new
                    // parent.
                    content.SetParent(_messageContainer, keepWorldPose: false);
                    SetStyle(content.SceneObject, Style, includeInactive: false);
                    // Brings the container back if an empty message has hidden it.
                    SetActive(_messageContainer, true);
                }
            }
        }
        SetActive(_overlay, _given.IsOverlayEnabled);
    }

    private void SetUpScrollableMessage()
    {
        var text = _given.ScrollableMessage;
        SetActive(_scrollableMessageContainer, text.Length > 0);
        if (Alive(_scrollableMessage))
        {
            // An empty text is never looked up as a key; it goes in as it is and clears the old
            // one.
            _scrollableMessage.Value = _given.IsLocalized && text.Length > 0 ? ZUIText.GetLocalizedText(text, null) : text;
        }
    }

    private void Show(ZUIText label, RectTransform container, string text)
    {
        SetActive(container, text.Length > 0);
        // An empty text is passed as a plain value even when localized, so the label is cleared
        // instead of getting an empty key.
        SetText(label, text, _given.IsLocalized && text.Length > 0);
        if (text.Length > 0)
        {
            SetMaxSize(label, TextSize());
        }
    }

    /// <summary>
    /// An override of 30 gives 30 and -1 gives 50; zero counts as an override.
    /// </summary>
    private int TextSize() => _given.TextSizeOverride is var size and >= 0 ? size : PhoneTextSize;

    private void OnConfirmButtonReleased(IZUIButton button) => _confirmed?.Invoke();

    private void OnCancelButtonReleased(IZUIButton button) => _cancelled?.Invoke();

    /// <summary>
    /// Called on closing and again on destruction; the second removal finds nothing and does no
    /// harm. Without an existing instance nothing happens.
    /// </summary>
    private void StopFollowingInternet() => RodedInternetReachability.Existing?.ReachabilityChanged -= OnNetworkReachabilityChanged;

    private void OnNetworkReachabilityChanged(bool isReachable)
    {
        var text = _given.Message;
        if (text.Length > 0 && _given.IsLocalized)
        {
            text = ZUIText.GetLocalizedText(text, null);
        }
        // Offline, the notice stands above the message with an empty line between. Online, a null
        // translation becomes an empty string, since SetText would skip null and leave the notice
        // standing. The text is already translated here, so it isn't passed as a key.
        SetText(_message, isReachable ? text ?? "" : ZUIText.GetLocalizedText("NO_INTERNET_POPUP_MSG", null) + "\n\n" + text, false);
        if (Alive(_confirmButton) && _given.YesButton.Length > 0)
        {
            // Follows the connection both ways, so the button works again once the internet is
            // back.
            _confirmButton.SetInteractable(isReachable);
        }
        if (Alive(_closeButton) && _given.IsCloseButtonActive && Alive(_closeButton.TargetGraphic))
        {
            // The only way out should be seen.
            _closeButton.TargetGraphic.Transform.LocalScale = isReachable ? Vector3.One : new Vector3(1.25f, 1.25f, 1);
        }
    }

    public static class FlowActions
    {
        public const string Close = "CLOSE";
    }

    /// <summary>What the flow hands over.</summary>
    public static class FlowParameterKeys
    {
        public const string Style = "STYLE";
        public const string DynamicButtons = "DYNAMIC_BUTTONS";
        public const string DynamicContent = "DYNAMIC_CONTENT";
        public const string IsBackgroundButtonEnabled = "IS_BACKGROUND_BUTTON_ENABLED";
        public const string IsOverlayEnabled = "IS_OVERLAY_ENABLED";
        public const string IsLocalized = "IS_LOCALIZED";
        public const string IsCloseButtonActive = "IS_CLOSE_BUTTON_ACTIVE";
        public const string IsInternetEnabled = "IS_INTERNET_ENABLED";
        public const string IsConfirmButtonEnabled = "IS_CONFIRM_BUTTON_ENABLED";
        public const string IsCancelButtonEnabled = "IS_CANCEL_BUTTON_ENABLED";

        /// <summary>
        /// DialogView reads the title, message and button entries by the same strings written out,
        /// so a changed value here must be changed there too.
        /// </summary>
        public static class Text
        {
            public const string NoButton = "NO_BUTTON";
            public const string YesButton = "YES_BUTTON";
            public const string Message = "MESSAGE";
            public const string ScrollableMessage = "SCROLLABLE_MESSAGE";
            public const string Title = "TITLE";
            public const string SizeOverride = "TEXT_SIZE_OVERRIDE";
        }

        /// <summary>
        /// The entries under these keys are delegates, not names of flow actions.
        /// </summary>
        public static class Actions
        {
            public const string Cancelled = "CANCELLED_ACTION";
            public const string Closed = "CLOSED_ACTION";
            public const string Confirmed = "CONFIRMED_ACTION";
            public const string Opened = "OPENED_ACTION";
        }
    }
}
