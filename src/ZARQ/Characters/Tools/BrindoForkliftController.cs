using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Brindo's fork goes up and down with what he carries.</summary>
public class BrindoForkliftController : BaseCharacterController
{
    protected const string LIFT_ANIM_TRIGGER = "Lift";
    protected const string DROP_ANIM_TRIGGER = "Drop";

    [Authored]
    protected Animator m_Animator;

    public void ResetTriggers()
    {
    }
}
