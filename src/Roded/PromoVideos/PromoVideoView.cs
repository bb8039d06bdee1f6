using System.Collections.Generic;
using Roded.PromoVideos.Configurations;
using Roded.Services;
using Roded.Videos.Views;

namespace Roded.PromoVideos;

/// <summary>Shows a film that greets the player. The configuration says what a touch does, and when it can be closed.</summary>
public sealed class PromoVideoView : VideoPlayerView
{
    private static PromotionalVideoService Service => CoreServices.Get<PromotionalVideoService>();

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        if (Alive(Controls) && Service?.Content?.PromoVideo is { } promo)
        {
            Controls.IsFullscreenButtonEnabled = promo.VideoTapAction.ActionType == TapActionType.Close;
            Controls.IsSkipButtonEnabled = promo.Close.Enabled;
            if (promo.Close.Enabled)
            {
                Controls.AutoHideDelay = 0;
                Controls.Show(promo.Close.Delay);
            }
        }
    }

    /// <summary>The service brings the sounds back and closes it.</summary>
    public override void Close() => Service?.Dismiss();
}
