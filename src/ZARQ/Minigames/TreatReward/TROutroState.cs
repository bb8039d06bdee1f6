using Engine.Motion;
using Engine.Numbers;
using Roded.Flow;
using Roded.Touches;
using ZARQ.Flow;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Minigames.TreatReward;

/// <summary>All eaten: a moment to be happy, then back to the town.</summary>
public class TROutroState : TRState
{
    public const float OUTRO_START_DELAY = 2.5f;

    private const float HopHeight = 0.4f;
    private const float HopSeconds = 0.5f;

    private readonly ManualUpdateTimer m_DelayTimer = new(OUTRO_START_DELAY);

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_DelayTimer.IsHandlingPauseManager = true;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        HopToMiddle();
        m_DelayTimer.OnDone = () => Play(CurrentTRContext.OutroClip);
        m_DelayTimer.Restart();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_DelayTimer.UpdateTimer(deltaTime);
    }

    protected override void OnTimelineDone(TimelinePlayer timeline)
    {
        TouchManager.Existing?.RemoveFromAllowableTouches(CurrentTRContext.UIButton.TouchHandler);
        FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE);
    }

    protected override void ProcessStateEnded()
    {
        base.ProcessStateEnded();
        m_DelayTimer.OnDone = null;
        m_DelayTimer.Stop();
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
