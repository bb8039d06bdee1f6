using ZARQ.Audio;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The jet stops, and the pup notices it a moment later.</summary>
public sealed class FountainTransitionOffBehaviour : BaseFountainBehaviour
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.GetController<FountainCharacterController>()?.TriggerHangAnim();
        SFX.Play("ZARQ_SB_WaterFountainCharDown");
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        SendEvent(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED);
    }
}
