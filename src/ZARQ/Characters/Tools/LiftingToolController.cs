using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A tool that goes up and down with what the pup carries, by two triggers of its vehicle's animator.</summary>
public abstract class LiftingToolController(string liftTrigger, string dropTrigger) : PickupToolController
{
    [Authored, Needed]
    private Animator m_Animator;

    public void ResetTriggers()
    {
        m_Animator.ResetTrigger(liftTrigger);
        m_Animator.ResetTrigger(dropTrigger);
    }

    protected override void OnPickupBegin() => m_Animator.SetTrigger(liftTrigger);

    protected override void OnDrop() => m_Animator.SetTrigger(dropTrigger);
}
