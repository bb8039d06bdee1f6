using Engine.Motion;
using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.TreatReward;

/// <summary>A moment of the treat's end.</summary>
public abstract class TRState : MachineState
{
    /// <summary>The name of an <see cref="eTRStateID"/>.</summary>
    [Authored]
    protected string m_TRStateID = "";

    protected TRContext CurrentTRContext { get; private set; }

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        CurrentTRContext = (TRContext)machineContext;
        StateId = m_TRStateID;
    }

    public override void OnEnd()
    {
        base.OnEnd();
        ProcessStateEnded();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        ProcessStateEnded();
    }

    public override void Dispose()
    {
        base.Dispose();
        ProcessStateEnded();
    }

    /// <summary>Called when the state ends, whatever the reason.</summary>
    protected virtual void ProcessStateEnded() => IfAlive(IfAlive(CurrentTRContext)?.TimelineDirector)?.Stopped -= OnTimelineDone;

    protected void Play(TimelineAsset clip)
    {
        var timeline = CurrentTRContext.TimelineDirector;
        timeline.Play(clip);
        timeline.Stopped += OnTimelineDone;
    }

    protected virtual void OnTimelineDone(TimelinePlayer timeline)
    {
    }
}
