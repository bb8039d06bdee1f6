using Engine.Motion;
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

    private readonly ManualUpdateTimer m_DelayTimer = new(OUTRO_START_DELAY);

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_DelayTimer.IsHandlingPauseManager = true;
    }

    public override void OnBegin()
    {
        base.OnBegin();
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
}
