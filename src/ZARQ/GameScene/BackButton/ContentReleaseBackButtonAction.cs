using ZARQ.GameScene;

namespace ZARQ.Utilities;

/// <summary>A film of what is new knows itself what back means.</summary>
public sealed class ContentReleaseBackButtonAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is ContentReleaseVideoPlayer;

    public override void TriggerAction() => ((ContentReleaseVideoPlayer)CurrentView).OnAndroidBackButtonPressed();
}
