using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Shoots at the object.</summary>
public class ShootCharacterAction : CharacterAction
{
    protected ShootingObjectController m_ShootingObjectController;

    public override bool CanTriggerAction(Character character, WorldObject worldObject)
    {
        if (character.CharacterContext is not { } context)
        {
            return false;
        }
        if (context.CurrentCharacterState is CharacterShootingState shooting
            && (!shooting.CanLaunchNewProjectile || CharacterShootingState.FindLauncher(character) is not { CanMultiShoot: true }))
        {
            return false;
        }
        return context.CanTransitionToState(eCharacterStateID.SHOOTING);
    }

    public override void TriggerAction(Character character)
    {
        m_ShootingObjectController = IfAlive(m_ShootingObjectController) ?? CharacterShootingState.FindLauncher(character) as ShootingObjectController;
        if (Alive(m_ShootingObjectController))
        {
            m_ShootingObjectController.PlayImpactParticle
                = character.CharacterBehaviourHandler?.CurrentBehaviour is not ShootableBehavior target || target.PlayShootableImpactParticles;
        }
        character.CharacterContext?.SetState(eCharacterStateID.SHOOTING);
    }

    public override void Dispose()
    {
        if (Alive(m_ShootingObjectController))
        {
            m_ShootingObjectController.PlayImpactParticle = true;
        }
        m_ShootingObjectController = null;
    }
}
