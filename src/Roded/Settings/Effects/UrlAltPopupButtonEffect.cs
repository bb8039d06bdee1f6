using Roded.UI.Views.Dialogs;

namespace Roded.Settings;

/// <summary>Opens a page of which the game has the text too. Where the configuration names no page, that text is shown.</summary>
public abstract class UrlAltPopupButtonEffect : OpenUrlButtonEffect
{
    public bool IsMessageTextScrollable = true;

    protected abstract string Title { get; }

    protected abstract string Text { get; }

    private bool HasOnlyText => ConfiguredUrl.Length == 0 && !string.IsNullOrEmpty(Text);

    protected override bool ArePreconditionsSatisfied() => HasOnlyText || base.ArePreconditionsSatisfied();

    protected override void OnAgeGateSuccess()
    {
        if (HasOnlyText)
        {
            OpenAlternatePopup();
        }
        else
        {
            base.OnAgeGateSuccess();
        }
    }

    protected void OpenAlternatePopup()
    {
        var builder = new DialogBuilder
        {
            TitleText = Title,
            MessageText = IsMessageTextScrollable ? "" : Text,
            ScrollMessageText = IsMessageTextScrollable ? Text : "",
        };
        builder.ShowDialog();
    }

    public static class FlowActions
    {
        public const string Close = "CLOSE";
    }
}

public sealed class PrivacyPolicyButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration?.PrivacyPolicyTitle ?? "";

    protected override string Text => Configuration?.PrivacyPolicy ?? "";
}

public sealed class UserAgreementButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration?.UserAgreementTitle ?? "";

    protected override string Text => Configuration?.UserAgreement ?? "";
}
