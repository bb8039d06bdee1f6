using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Changes something about the animator at chosen moments of a state.</summary>
public abstract class AnimatorModifier : AnimatorBehaviour
{
    [Authored]
    protected StateBehaviourFlags Flags { get; set; }

    protected abstract void Apply(Animator animator);
}
