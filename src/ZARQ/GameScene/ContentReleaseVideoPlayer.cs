using Roded.Flow;
using ZARQ.Flow;

namespace ZARQ.GameScene;

/// <summary>Shows a film of new places and pups. There are no such films yet, so there is nothing to skip.</summary>
public class ContentReleaseVideoPlayer : View
{
    public virtual void OnAndroidBackButtonPressed() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE);
}
