/*
 * Opens and closes the screen for news through flow actions; the base class decides whether the
 * film is due.
 */
using Roded.PromoVideos.Configurations;

namespace Roded.PromoVideos;

/// <summary>Tells of something new.</summary>
public sealed class ReleaseContent(Video promoVideo) : PromotionalContent(promoVideo)
{
    public override string FlowKey => "GO_TO_WHATS_NEW_VIDEO";

    public override void Show() => TriggerAction(FlowKey);

    public override void Dismiss() => TriggerAction("CLOSE");
}
