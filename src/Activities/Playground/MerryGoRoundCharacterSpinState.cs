using Engine.Objects;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A pup is on the roundabout, which gets faster for a while.</summary>
public sealed class MerryGoRoundCharacterSpinState : WorldObjectState
{
    [Authored]
    private float m_RotationSpeed = 4;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_StateDuration = 2;

    private readonly ManualUpdateTimer m_Timer = new(0) { IsHandlingPauseManager = true };

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_Timer.OnDone = OnEnd;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        GetWorldObjectBehavior<SpinningBehavior>()?.SetRotationSpeed(m_RotationSpeed);
        m_Timer.Start(m_StateDuration);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_Timer.UpdateTimer(deltaTime);
    }
}
