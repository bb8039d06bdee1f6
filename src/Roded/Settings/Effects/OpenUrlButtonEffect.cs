using Engine.Assets;
using Engine.Objects;
using Roded.UI.Views.Dialogs;
using Roded.WebViews;

namespace Roded.Settings;

/// <summary>Opens one of the pages that the configuration names.</summary>
public class OpenUrlButtonEffect : AgeGateButtonEffect
{
    [Authored]
    private SettingsUrlType _urlType;

    /// <summary>Inside the game, where the system can; in its browser otherwise.</summary>
    [Authored]
    private bool _useNativeWebView;

    /// <summary>Runs in the page, if that opens inside the game.</summary>
    [Authored]
    private TextAsset _javascriptSource;

    protected string ConfiguredUrl => Configuration?.GetUrl(_urlType) ?? "";

    protected override bool ArePreconditionsSatisfied() => NetworkReachabilityDialog.EvaluateConnectivity(null, null);

    protected override void OnAgeGateSuccess() => OpenUrl(ConfiguredUrl, _useNativeWebView);

    protected virtual void OpenUrl(string url, bool useNativeWebView)
    {
        if (string.IsNullOrEmpty(url))
        {
            return;
        }
        if (!useNativeWebView)
        {
            ExternalPages.Open(url);
        }
        else if (string.IsNullOrEmpty(_javascriptSource?.Text))
        {
            NativeWebViewManager.Instance?.OpenNativeWebView(url);
        }
        else
        {
            NativeWebViewManager.Instance?.OpenNativeWebView(url, NativeWebViewOption.Javascript(ProcessJavascript(_javascriptSource.Text)));
        }
    }

    protected virtual string ProcessJavascript(string source) => source;
}
