using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup gets out, aims at what was tapped and shoots.</summary>
public class CharacterShootingState : CharacterState
{
    [Authored]
    protected CharacterShootingController m_CharacterShootingController;

    /// <summary>None between two shots.</summary>
    protected ShootableBehavior m_ShootableBehavior;

    /// <summary>The shot before has left, so another may be asked for.</summary>
    public virtual bool CanLaunchNewProjectile => !Alive(m_ShootableBehavior);

    protected virtual void ShootTarget()
    {
    }

    protected virtual void DeployBackpack()
    {
    }

    protected virtual void DeployBackpackEndProgression()
    {
    }

    protected virtual void LaunchTo()
    {
    }

    protected virtual void OnShootingStarted()
    {
    }

    protected virtual void OnShootingCompleted()
    {
    }
}
