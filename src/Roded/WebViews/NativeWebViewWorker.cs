/*
 * Opens pages through the plug-in and allows only one finger from then until the page is closed.
 * Closing goes through the manager, which hears of it as if the plug-in had reported it. The setup
 * methods and GetCurrentURL only log a warning, so they have no effect on a page.
 */
using Engine.Device;
using Roded.Debugging;
using Roded.Platforms.Plugins;

namespace Roded.WebViews;

/// <summary>Shows pages through the system's plug-in, which does little more than that.</summary>
public static class NativeWebViewWorker
{
    private const string Tag = "WebViews";

    /// <summary>
    /// The limit is set and lifted with this same object, so that both calls speak for one owner.
    /// </summary>
    private static readonly object s_owner = new();

    public static void OpenURL(string url)
    {
        // The page may end at once.
        Input.SetOneFingerOnly(s_owner, true);
        Plugin.CallStatic("com.roded.webviews.NativeWebViewController", "ShowWebView", url);
    }

    /// <summary>
    /// Lifts the limit first, so that it goes even when there is no manager. Otherwise OnClosed
    /// lifts it once more, besides bringing back the event systems.
    /// </summary>
    public static void CloseView()
    {
        RestoreMultiTouch();
        NativeWebViewManager.Existing?.HandleWebViewCallback(nameof(NativeWebViewCallbackKey.Close));
    }

    public static void SetupPageLoadJavascript(string source) => WarnOf(nameof(SetupPageLoadJavascript));

    public static void SetupDomainBlacklist(string domains) => WarnOf(nameof(SetupDomainBlacklist));

    public static void SetupDomainWhitelist(string domains) => WarnOf(nameof(SetupDomainWhitelist));

    public static void SetupAllowScrolling(bool isAllowed) => WarnOf(nameof(SetupAllowScrolling));

    public static void SetupAllowZooming(bool isAllowed) => WarnOf(nameof(SetupAllowZooming));

    /// <summary>
    /// Empty rather than null, so callers can use the text without a check.
    /// </summary>
    public static string GetCurrentURL()
    {
        WarnOf(nameof(GetCurrentURL));
        return "";
    }

    internal static void RestoreMultiTouch() => Input.SetOneFingerOnly(s_owner, false);

    private static void WarnOf(string method) => Devorni.LogWarning(Tag, $"Method {method} is not implemented on this platform");
}
