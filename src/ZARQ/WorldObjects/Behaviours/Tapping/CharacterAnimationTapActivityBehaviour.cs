using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Moves the pup's own animation on with each tap.</summary>
public class CharacterAnimationTapActivityBehaviour : TapActivityBehaviour
{
    [Authored]
    protected eAnimationEvent m_CharacterAnimationEvent = eAnimationEvent.NONE;

    [Authored]
    protected string m_NormalizedTimeFloat = "";

    private CharacterAnimationController m_AnimationController;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_AnimationController = Pup?.GetCharacterController<CharacterAnimationController>();
        IfAlive(m_AnimationController)?.SetAnimatorFloat(m_NormalizedTimeFloat, 0);
        IfAlive(m_AnimationController)?.TriggerAnimationEvent(m_CharacterAnimationEvent);
    }

    protected override void UpdateRatio(float ratio)
    {
        base.UpdateRatio(ratio);
        IfAlive(m_AnimationController)?.SetAnimatorFloat(m_NormalizedTimeFloat, ratio);
    }
}
