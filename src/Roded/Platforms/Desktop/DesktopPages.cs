using System;
using Engine.Device;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.WebViews;

namespace Roded.Platforms.Plugins;

/// <summary>A page opens in the system's browser, beside the game and not over it: the game goes on in the next frame.</summary>
[PluginClass("com.roded.webviews.NativeWebViewController")]
internal static class DesktopPages
{
    public static void ShowWebView(string url)
    {
        Links.Open(url);
        UpdateRunner.UpdateCallback += Report;
    }

    private static void Report()
    {
        UpdateRunner.UpdateCallback -= Report;
        Scenes.SendMessage(nameof(NativeWebViewManager), NativeWebViewManager.CallbackMethodName, nameof(NativeWebViewCallbackKey.Close));
    }
}

/// <summary>Mail programs take no attachment from an address; its place is named in the mail instead.</summary>
[PluginClass("com.roded.email.SharingManager")]
internal static class DesktopMail
{
    public static void SendEmail(string receivers, string subject, string body, bool hasAttachment, string attachmentPath, string attachmentName, string attachmentMimeType, bool isHtml)
    {
        var text = hasAttachment ? $"{body}\n\n{attachmentPath}" : body;
        // An escaped sign before the host is no address any more.
        Links.Open($"mailto:{Uri.EscapeDataString(receivers ?? "").Replace("%40", "@", StringComparison.Ordinal)}?subject={Uri.EscapeDataString(subject ?? "")}&body={Uri.EscapeDataString(text ?? "")}");
    }
}
