using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>The dinosaur forklift lifts with its arms.</summary>
public sealed class DinoBrindoForkliftController : PickupToolController
{
    private CharacterAnimationController m_AnimationController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_AnimationController = character.GetCharacterController<CharacterAnimationController>();
    }

    protected override void OnPickupBegin() => m_AnimationController.TriggerAnimationEvent(eAnimationEvent.PICK_UP_WITH_ARMS);

    protected override void OnDrop() => m_AnimationController.TriggerAnimationEvent(eAnimationEvent.DROP_WITH_ARMS);
}
