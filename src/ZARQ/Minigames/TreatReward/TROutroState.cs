using Engine.Motion;
using Engine.Numbers;
using Roded.Flow;
using Roded.Touches;
using ZARQ.Flow;
using ZARQ.Utilities;

namespace ZARQ.Minigames.TreatReward;

/// <summary>All eaten: a moment to be happy, then back to the town.</summary>
public class TROutroState : TRState
{
    public const float OUTRO_START_DELAY = 2.5f;

    private const float HopHeight = 0.4f;
    private const float HopSeconds = 0.5f;

    private readonly ManualUpdateTimer m_DelayTimer = new(OUTRO_START_DELAY) { IsHandlingPauseManager = true };

    public TROutroState() => Run(m_DelayTimer, () => Play(CurrentTRContext.OutroClip));

    public override void OnBegin()
    {
        base.OnBegin();
        HopToMiddle();
        m_DelayTimer.Restart();
    }

    protected override void OnTimelineDone(TimelinePlayer timeline)
    {
        TouchManager.Existing?.RemoveFromAllowableTouches(CurrentTRContext.UIButton.TouchHandler);
        FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE);
    }

    // The treat is gone, so the pup moves to the middle of the picture.
    private void HopToMiddle()
    {
        if (CurrentTRContext.CharacterController is not { } pup)
        {
            return;
        }
        var start = pup.Transform.Position;
        var middle = start with { X = CurrentTRContext.Camera.Transform.Position.X };
        pup.Transform.TweenPath([start, (start + middle) / 2 + Vector3.Up * HopHeight, middle], HopSeconds);
    }
}
