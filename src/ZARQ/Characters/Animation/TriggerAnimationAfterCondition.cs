using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Animation;

/// <summary>Leaves a state when the current pup starts or stops moving.</summary>
public sealed class TriggerAnimationAfterCondition : LoopableStateBehaviour
{
    [Authored]
    private string m_TriggerKey = "";

    [Authored]
    private bool m_TriggerOnCharacterCondition;

    [Authored]
    private bool m_TriggerOnCharacterStartMoving;

    [Authored]
    private bool m_TriggerOnCharacterStopMoving;

    private CharacterSpeedController m_SpeedController;

    protected override void Enter(Animator animator, AnimatorStateInfo state)
        => m_SpeedController = Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterSpeedController>();

    protected override void Update(Animator animator, AnimatorStateInfo state)
    {
        if (m_TriggerOnCharacterCondition && Alive(m_SpeedController)
            && (m_SpeedController.IsCharacterMoving() ? m_TriggerOnCharacterStartMoving : m_TriggerOnCharacterStopMoving))
        {
            animator.SetTrigger(m_TriggerKey);
        }
    }
}
