using Engine.Motion;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Sets the water of a fountain going as its state needs it.</summary>
[EndsActivity]
public abstract class BaseFountainBehaviour : WorldObjectBehavior
{
    [Authored]
    private Animator m_WaterAnimator;

    [Authored]
    private string m_OnActivateTrigger;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!string.IsNullOrEmpty(m_OnActivateTrigger))
        {
            IfAlive(m_WaterAnimator)?.SetTrigger(m_OnActivateTrigger);
        }
    }

    private protected void SendEvent(SandboxActivityGameEvent.eSandboxActivityStatus status)
        => SandboxActivityGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData, status, SandboxActivityGameEvent.eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
}
