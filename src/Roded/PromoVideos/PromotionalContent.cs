using Roded.Flow;
using Roded.PromoVideos.Configurations;
using Roded.Saving;

namespace Roded.PromoVideos;

/// <summary>A film that may greet the player, and the screen that shows it.</summary>
public abstract class PromotionalContent(Video promoVideo)
{
    public Video PromoVideo => promoVideo;

    /// <summary>The way to its screen.</summary>
    public abstract string FlowKey { get; }

    /// <summary>Whether the film is due because the game starts for the first time.</summary>
    public virtual bool CheckForLaunch() => IsFirstLaunch && promoVideo.ShowOnFirstLaunch;

    public abstract void Show();

    public abstract void Dismiss();

    public bool ShouldShow() => promoVideo.Enabled && CheckSessions();

    public bool CheckSessions()
    {
        var count = PromotionalVideoService.GetSessionCount();
        return CheckForLaunch() || (count > 0 && promoVideo.Sessions > 0 && !IsFirstLaunch && count % promoVideo.Sessions == 0);
    }

    protected static void TriggerAction(string flowActionKey) => FlowManager.Existing?.TriggerAction(flowActionKey);

    private static bool IsFirstLaunch => SaveManager.Existing is { IsFirstLaunch: true };
}
