using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Characters;

/// <summary>Lets Lirra's helicopter down to what happens on the ground.</summary>
public class LirraLowerHelicopterController : BaseCharacterController
{
    [Authored]
    protected Transform m_VisualAnchor;

    [Authored]
    protected Transform m_LowerAnchor;

    [Authored]
    protected CapsuleCollider m_Collider;

    /// <param name="force">Also with something on the hook.</param>
    public void LowerCharacter(bool force)
    {
    }

    public void RaiseCharacter()
    {
    }
}
