using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Grumo's shovel scoops up what he carries.</summary>
public sealed class GrumoShovelController : PickupToolController
{
    private const string LIFT_ANIM_TRIGGER = "Pickup";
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
