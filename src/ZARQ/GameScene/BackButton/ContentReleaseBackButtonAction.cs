using ZARQ.GameScene;

namespace ZARQ.Utilities;

/// <summary>The film about new content handles the back key itself.</summary>
public sealed class ContentReleaseBackButtonAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is ContentReleaseVideoPlayer;

    public override void TriggerAction() => ((ContentReleaseVideoPlayer)CurrentView).OnAndroidBackButtonPressed();
}
