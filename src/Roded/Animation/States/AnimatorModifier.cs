using Engine.Motion;

namespace Roded.Animation.States;

/// <summary>Changes something about the animator at chosen moments of a state.</summary>
public abstract class AnimatorModifier : AnimatorFlaggedBehaviour
{
    protected abstract void Apply(Animator animator);

    protected sealed override void Act(Animator animator) => Apply(animator);
}
