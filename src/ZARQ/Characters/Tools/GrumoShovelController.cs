using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Grumo's shovel scoops up what he carries.</summary>
public class GrumoShovelController : BaseCharacterController
{
    protected const string LIFT_ANIM_TRIGGER = "Pickup";
    protected const string DROP_ANIM_TRIGGER = "Drop";

    [Authored]
    protected Animator m_Animator;

    public void ResetTriggers()
    {
    }
}
