using Roded.Platforms;
using Roded.Services;
using Roded.UI;

namespace Roded.WebViews;

/// <summary>Says why no page opens when the system restricts its browser.</summary>
public sealed class NativeWebViewRestrictionsListener : NativeListener
{
    public static void Initialize() => RegisterListener<NativeWebViewRestrictionsListener>();

    public void OnBrowserRestricted(string message)
        => BuildDialogBox("CONFIRM_BUTTON_MSG", CoreServices.Get<IPlatformService>()?.Version is { Major: >= 12 } ? "SETTINGS_SAFARI_RESTRICTED_FW_12" : "SETTINGS_SAFARI_RESTRICTED");
}
