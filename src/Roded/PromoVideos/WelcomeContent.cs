/*
 * Opens and closes the welcome screen through flow actions, and leaves the check for being due to
 * its base.
 */
using Roded.PromoVideos.Configurations;

namespace Roded.PromoVideos;

/// <summary>Says hello.</summary>
public sealed class WelcomeContent(Video promoVideo) : PromotionalContent(promoVideo)
{
    public override string FlowKey => "GO_TO_WELCOME_VIDEO";

    public override void Show() => TriggerAction(FlowKey);

    public override void Dismiss() => TriggerAction("CLOSE");
}
