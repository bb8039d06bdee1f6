using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Brindo's fork goes up and down with what he carries.</summary>
public sealed class BrindoForkliftController : PickupToolController
{
    private const string LIFT_ANIM_TRIGGER = "Lift";
    private const string DROP_ANIM_TRIGGER = "Drop";

    [Authored, Needed]
    private Animator m_Animator;

    public void ResetTriggers()
    {
        m_Animator.ResetTrigger(LIFT_ANIM_TRIGGER);
        m_Animator.ResetTrigger(DROP_ANIM_TRIGGER);
    }

    protected override void OnPickupBegin() => m_Animator.SetTrigger(LIFT_ANIM_TRIGGER);

    protected override void OnDrop() => m_Animator.SetTrigger(DROP_ANIM_TRIGGER);
}
