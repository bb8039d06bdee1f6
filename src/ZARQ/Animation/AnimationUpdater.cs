using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>Keeps an animator informed, frame by frame.</summary>
public abstract class AnimationUpdater : SceneComponent
{
    [Authored]
    protected Animator m_Animator;

    public Animator Animator => m_Animator;

    public abstract void UpdateAnimation(float deltaTime);

    public virtual void ReassignAnimator(Animator oldAnimator, Animator newAnimator) => m_Animator = newAnimator;
}
