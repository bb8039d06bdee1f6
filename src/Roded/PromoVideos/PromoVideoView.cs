using System.Collections.Generic;
using Engine.Objects;
using Roded.PromoVideos.Configurations;
using Roded.Services;
using Roded.UI;
using Roded.Videos.Views;

namespace Roded.PromoVideos;

/// <summary>Shows a film that greets the player. The configuration sets the texts over it, the action of a touch, and when it can be closed.</summary>
public sealed class PromoVideoView : VideoPlayerView
{
    [Authored]
    private ZUIText _title;

    [Authored]
    private ZUIButton _goButton;

    private static PromotionalVideoService Service => CoreServices.Get<PromotionalVideoService>();

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        if (!Alive(Controls) || Service?.Content?.PromoVideo is not { } promo)
        {
            return;
        }
        // The film fills the picture, so each touch is one of the film.
        Controls.IsFullscreenButtonEnabled = promo.VideoTapAction.ActionType == TapActionType.Close;
        Controls.IsSkipButtonEnabled = promo.Close.Enabled;
        Controls.ComeWithTouch = promo.Close.ShowOnVideoTap || promo.VideoTapAction.ActionType == TapActionType.ShowClose;
        if (promo.Close.Enabled)
        {
            Controls.AutoHideDelay = 0;
            Controls.Show(promo.Close.Delay);
        }
        Say(_title, promo.Title);
        if (Alive(_goButton))
        {
            _goButton.SceneObject.SetActive(promo.Cta.Enabled);
            Say(_goButton.Text, promo.Cta);
            _goButton.Released += _ => Answer(promo.Cta.TappedAction.ActionType);
        }
    }

    /// <summary>The service brings the sounds back and closes it.</summary>
    public override void Close() => Service?.Dismiss();

    private static void Say(ZUIText text, LocalizedTitle title)
    {
        if (Alive(text))
        {
            text.SceneObject.SetActive(title.Enabled);
            text.LocalizationKey = title.LocalizedKey;
        }
    }

    private void Answer(TapActionType action)
    {
        if (action == TapActionType.Close)
        {
            Close();
        }
        else if (action == TapActionType.ShowClose)
        {
            Controls.Show();
        }
    }
}
