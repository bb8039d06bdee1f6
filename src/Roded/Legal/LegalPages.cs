using System;
using Roded.AgeGates;
using Roded.Settings;
using Roded.UI.Views.Dialogs;
using Roded.WebViews;

namespace Roded.Legal;

/// <summary>The pages behind the links of the notice. A page without an address is shown from the game's own texts.</summary>
internal static class LegalPages
{
    public static bool IsOutside(string url, LinkTag tag) => !string.IsNullOrEmpty(url) || FindText(tag) is null;

    /// <summary>Says that there is no internet, if the page needs it.</summary>
    public static bool CanOpen(string url, LinkTag tag) => !IsOutside(url, tag) || NetworkReachabilityDialog.EvaluateConnectivity(null, null);

    /// <param name="isLeaving">The gate says that the game is left.</param>
    public static void AskFirst(bool useAgeGate, Action open, bool isLeaving)
    {
        if (!useAgeGate)
        {
            open();
            return;
        }
        var gate = new AgeGateBuilder { ShowLeavingAgeGate = isLeaving };
        gate.Closed += result =>
        {
            if (result == AgeGateChallengeResult.Success)
            {
                open();
            }
        };
        gate.ShowAgeGate();
    }

    public static void Open(string url, LinkTag tag, bool useWebView)
    {
        if (string.IsNullOrEmpty(url) && FindText(tag) is var (title, text))
        {
            new DialogBuilder { TitleText = title, ScrollMessageText = text }.ShowDialog();
        }
        else if (useWebView)
        {
            NativeWebViewManager.Instance?.OpenNativeWebView(url);
        }
        else
        {
            ExternalPages.Open(url);
        }
    }

    private static (string Title, string Text)? FindText(LinkTag tag) => SettingsInitializer.Configuration is not { } settings ? null : tag switch
    {
        LinkTag.PrivacyPolicy when settings.PrivacyPolicy.Length > 0 => (settings.PrivacyPolicyTitle, settings.PrivacyPolicy),
        LinkTag.Eula when settings.UserAgreement.Length > 0 => (settings.UserAgreementTitle, settings.UserAgreement),
        _ => null,
    };
}
