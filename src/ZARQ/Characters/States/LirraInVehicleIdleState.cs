using Engine.Motion;
using Engine.Objects;
using Roded.Touches;
using ZARQ.StateMachines;

namespace ZARQ.Characters;

/// <summary>Lirra's helicopter draws a ring of smoke when it is tapped, and lands in a puff.</summary>
public sealed class LirraInVehicleIdleState : CharacterIdleState
{
    private const string ON_TRIGGER = "On";
    private const string OFF_TRIGGER = "Off";

    [Authored, Needed]
    private Animator m_LirraSmokeTrailAnimator;

    [Authored, Needed]
    private Animator m_LirraSmokeLandingAnimator;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_ProgressionCallbacks = [TriggerStopSmokeTrail, TriggerSmokeLanding];
    }

    public override void OnTouchBegan(TouchEvent touch)
    {
        base.OnTouchBegan(touch);
        SwitchTrail(ON_TRIGGER);
    }

    // The animation tells by these names.
    private void TriggerStopSmokeTrail() => SwitchTrail(OFF_TRIGGER);

    private void TriggerSmokeLanding()
    {
        m_LirraSmokeLandingAnimator.ResetTrigger(ON_TRIGGER);
        m_LirraSmokeLandingAnimator.SetTrigger(ON_TRIGGER);
    }

    private void SwitchTrail(string trigger)
    {
        m_LirraSmokeTrailAnimator.ResetTrigger(ON_TRIGGER);
        m_LirraSmokeTrailAnimator.ResetTrigger(OFF_TRIGGER);
        m_LirraSmokeTrailAnimator.SetTrigger(trigger);
    }
}
