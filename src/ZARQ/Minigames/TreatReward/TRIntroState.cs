using Engine.Motion;
using Roded.Touches;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.Minigames.TreatReward;

/// <summary>The treat appears.</summary>
public class TRIntroState : TRState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Play(CurrentTRContext.IntroClip);
    }

    protected override void OnTimelineDone(TimelinePlayer timeline)
    {
        Locator.Get<CharacterProgressionService>()?.UIHandler?.OnLoadingScreenShown();
        OnEnd();
        TouchManager.Existing?.AddToAllowableTouches(CurrentTRContext.UIButton.TouchHandler, this);
    }
}
