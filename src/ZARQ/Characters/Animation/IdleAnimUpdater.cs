using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a pup that has waited for long do something special.</summary>
public class IdleAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    protected string m_SpecialIdleTriggerName = "";

    [Authored]
    protected float m_AnimTriggerTimer = 10;

    public override void UpdateAnimation(float deltaTime)
    {
    }
}
