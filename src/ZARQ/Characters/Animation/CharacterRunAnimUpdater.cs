using Engine.Objects;
using ZARQ.Animation;

namespace ZARQ.Characters.Animation;

/// <summary>Tells how fast the pup runs.</summary>
public class CharacterRunAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    protected RunningAnimationUpdater m_RunAnimUpdater;

    public override void UpdateAnimation(float deltaTime)
    {
    }
}
