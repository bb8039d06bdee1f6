/*
 * Opens allowed pages through the plug-in's worker and brings its reports back to whoever asked
 * for the page. OpenNativeWebView checks the address, applies the options, opens the page and
 * switches the event systems off. The plug-in's reports arrive by name in HandleWebViewCallback,
 * which runs the handlers registered in Initialize; these call the caller's own callbacks in turn.
 * The report of closing undoes what opening did, so each opened page relies on it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Analytics;
using Roded.Debugging;
using Roded.Initialization;
using Roded.Patterns.Singleton;
using Roded.UI.Views.Dialogs;

namespace Roded.WebViews;

public static class NativeWebViewTelemetry
{
    /// <summary>Opening this page is told.</summary>
    public static string PrivacyPolicyUrl { get; set; }

    /// <summary>
    /// Only the very same text counts, so a trailing slash makes it another page. Until the address
    /// has been set, nothing is told.
    /// </summary>
    internal static void OnOpened(string url)
    {
        if (!string.IsNullOrEmpty(PrivacyPolicyUrl) && url == PrivacyPolicyUrl)
        {
            RodedTelemetry.LogEvent("MainMenu_PrivacyPolicy", null, ignoreWhitelist: false);
        }
    }
}

/// <summary>There is nothing to prepare: the first page makes the manager.</summary>
public sealed class WebViewsInitializer : ModuleInitializer
{
    protected override void InitializeModule() => OnSuccess();

    protected override bool IsModuleInitialized() => true;
}

/// <summary>
/// Opens pages outside the game that the lists allow. Stores and other games have a way of their own. While a page is open the game ignores
/// touches.
/// </summary>
public sealed class NativeWebViewManager : SingletonComponent<NativeWebViewManager>
{
    [Authored]
    private NativeWebViewConfiguration _configuration;

    /// <summary>
    /// Just the systems that were switched off here. Null while none are held.
    /// </summary>
    private List<EventSystem> _suspendedEventSystems;

    /// <summary>The plug-in calls it on this object.</summary>
    public static string CallbackMethodName => nameof(HandleWebViewCallback);

    /// <summary>
    /// The short way: it checks the address and opens the page, but takes no options, sends no
    /// telemetry and leaves the event systems on. Without a manager nothing opens.
    /// </summary>
    public static void OpenUrlInNativeWebView(string url)
    {
        if (Instance is { } manager && manager.IsAllowed(url))
        {
            NativeWebViewWorker.OpenURL(url);
        }
    }

    public static void SetupDomainWhitelist(string domains) => NativeWebViewWorker.SetupDomainWhitelist(domains);

    public static void SetupDomainBlacklist(string domains) => NativeWebViewWorker.SetupDomainBlacklist(domains);

    public static void SetupPageLoadJavascript(string source) => NativeWebViewWorker.SetupPageLoadJavascript(source);

    public static void SetupAllowScrolling(bool isAllowed) => NativeWebViewWorker.SetupAllowScrolling(isAllowed);

    public static void SetupAllowZooming(bool isAllowed) => NativeWebViewWorker.SetupAllowZooming(isAllowed);

    public static string GetCurrentURL() => NativeWebViewWorker.GetCurrentURL();

    /// <summary>
    /// The worker reports the closing itself, so OnClosed has already run when this returns,
    /// provided the manager exists.
    /// </summary>
    public static void CloseNativeWebView() => NativeWebViewWorker.CloseView();

    /// <summary>Whether the lists allow a page. A forbidden one is named in the log.</summary>
    public bool IsAllowed(string url)
    {
        var isAllowed = _configuration.Allows(url);
        if (!isAllowed)
        {
            Devorni.LogWarning("WebViews", $"\"{url}\" is no page that may be opened from the game.");
        }
        return isAllowed;
    }

    public void CloseCurrentWebView(string message) => CloseNativeWebView();

    public void NativeWebViewShowView(string url) => OpenNativeWebView(url);

    public void OpenNativeWebView(string url, params NativeWebViewOption[] options)
    {
        // Comes before all else, so that a forbidden page leaves no callback registered and no
        // event system switched off.
        if (!IsAllowed(url))
        {
            return;
        }
        NativeWebViewTelemetry.OnOpened(url);
        // The options go in before the page opens, as its reports may need the callbacks. A null
        // array counts as none, and null entries are passed over.
        foreach (var option in options ?? [])
        {
            if (option is not null)
            {
                Apply(option);
            }
        }
        // The same precedence as in the configuration: the blacklist matters only where there is
        // no whitelist.
        if (_configuration.HasWhitelist)
        {
            SetupDomainWhitelist(_configuration.Whitelist);
        }
        else if (_configuration.HasBlacklist)
        {
            SetupDomainBlacklist(_configuration.Blacklist);
        }
        NativeWebViewWorker.OpenURL(url);
        // Of a second page the first one's are off already.
        _suspendedEventSystems ??= [];
        // Takes only systems that are running, so that OnClosed won't switch on one that was off
        // for another reason. If the first page put A in the list, a second finds A off and adds
        // nothing, and A still comes back at the end.
        foreach (var system in Scenes.FindComponents<EventSystem>().Where(static system => system.IsActiveAndEnabled))
        {
            system.ComponentEnabled = false;
            _suspendedEventSystems.Add(system);
        }
    }

    /// <summary>The plug-in's report by its name; others mean nothing.</summary>
    public void HandleWebViewCallback(string name)
    {
        // TryParse also accepts numbers: "7" would parse, and IsDefined turns it away, whereas "1"
        // passes as Timeout. Case matters, so "close" is ignored.
        if (Enum.TryParse<NativeWebViewCallbackKey>(name, out var key) && Enum.IsDefined(key))
        {
            CallbackHandler.Native.Invoke(key);
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        // IsAllowed uses the configuration without a check, so there must be one from here on.
        if (!Alive(_configuration))
        {
            _configuration = DataAsset.Create<NativeWebViewConfiguration>();
        }
        // Registering a key twice throws, so the handlers of an earlier manager have to go first.
        CallbackHandler.Native.Clear();
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.Close, OnClosed);
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.Timeout, OnTimeout);
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.PageLoad, static () => CallbackHandler.User.Invoke(NativeWebViewOptionType.PageLoadedCallback));
    }

    /// <summary>
    /// Settings go straight to the worker, and callbacks are kept for the page's reports. A new
    /// kind of setting needs a case of its own, or it lands in the default branch, which ignores
    /// whatever isn't an Action.
    /// </summary>
    private static void Apply(NativeWebViewOption option)
    {
        switch (option.OptionType)
        {
            case NativeWebViewOptionType.Javascript:
                // An empty or null script is not passed on.
                if (option.OptionAs<string>() is { Length: > 0 } source)
                {
                    SetupPageLoadJavascript(source);
                }
                break;
            case NativeWebViewOptionType.IsScrollable:
                SetupAllowScrolling(option.OptionAs<bool>());
                break;
            case NativeWebViewOptionType.IsZoomable:
                SetupAllowZooming(option.OptionAs<bool>());
                break;
            default:
                if (option.OptionValue is Action callback)
                {
                    // The option converts itself to its type, which serves as the key. The same
                    // callback type twice for one page throws, since the keys are freed only by
                    // OnClosed.
                    CallbackHandler.User.Register(option, callback);
                }
                break;
        }
    }

    /// <summary>
    /// The caller's callback runs first, while it is still registered and the event systems are
    /// still off. If it throws, the exception goes on, but only after the finally block has put
    /// everything back.
    /// </summary>
    private void OnClosed()
    {
        try
        {
            CallbackHandler.User.Invoke(NativeWebViewOptionType.CloseCallback);
        }
        finally
        {
            // However the page ended, the game has its fingers back.
            NativeWebViewWorker.RestoreMultiTouch();
            foreach (var system in _suspendedEventSystems ?? [])
            {
                // A system may have been destroyed with its scene while the page was open.
                if (Alive(system))
                {
                    system.ComponentEnabled = true;
                }
            }
            _suspendedEventSystems = null;
            CallbackHandler.User.Clear();
        }
    }

    /// <summary>
    /// The dialog is asked for before the caller hears of the timeout. The caller's callbacks stay
    /// registered, as only the closing clears them.
    /// </summary>
    private void OnTimeout()
    {
        var builder = new DialogBuilder { IsLocalized = true, MessageText = "NO_INTERNET_POPUP_MSG", ConfirmButtonText = "CONFIRM_BUTTON_MSG", IsCloseButtonActive = false };
        builder.Confirmed += static () => DialogBuilder.TriggerFlowAction(DialogPromptView.FlowActions.Close, null);
        builder.ShowDialog();
        CallbackHandler.User.Invoke(NativeWebViewOptionType.TimeoutCallback);
    }
}
