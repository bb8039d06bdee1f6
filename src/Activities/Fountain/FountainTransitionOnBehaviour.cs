using ZARQ.Audio;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The jet catches the pup and carries it up.</summary>
public sealed class FountainTransitionOnBehaviour : BaseFountainBehaviour
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.GetController<FountainCharacterController>()?.TriggerHangStartAnim();
        SendEvent(SandboxActivityGameEvent.eSandboxActivityStatus.STARTED);
        SFX.Play("ZARQ_SB_WaterFountainJet");
        SFX.Play("ZARQ_SB_WaterFountainCharUp");
    }
}
