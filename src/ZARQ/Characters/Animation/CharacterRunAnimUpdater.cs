using Engine.Objects;
using ZARQ.Animation;

namespace ZARQ.Characters.Animation;

/// <summary>Tells how fast the pup runs.</summary>
public class CharacterRunAnimUpdater : CharacterAnimationUpdater
{
    [Authored, Needed]
    private RunningAnimationUpdater m_RunAnimUpdater;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_RunAnimUpdater.Initialize(character.Transform);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RunAnimUpdater.Dispose();
    }

    public override void Reset() => m_RunAnimUpdater.ResetParameter();

    public override void UpdateAnimation(float deltaTime)
    {
        m_RunAnimUpdater.UpdateAnimation(deltaTime);
        var state = m_Character.CurrentStateID;
        if (!eCharacterStateID.IsCharacterMoving(state) && state != eCharacterStateID.MOVE_BY_OTHER)
        {
            m_RunAnimUpdater.ResetParameter();
        }
    }

    public override void ReassignAnimator(Engine.Motion.Animator oldAnimator, Engine.Motion.Animator newAnimator)
    {
        base.ReassignAnimator(oldAnimator, newAnimator);
        m_RunAnimUpdater.ReassignAnimator(oldAnimator, newAnimator);
    }
}
