/*
 * Turns the engine's callbacks for a state and its machine into calls of one abstract method, Act,
 * filtered by an authored set of flags. Each override names its moment and hands it to ActAt,
 * which tests the bit. Entering and updating run the base class first, so the round count is
 * already current when Act runs.
 */
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>A behaviour that does one thing at chosen moments of a state.</summary>
public abstract class AnimatorFlaggedBehaviour : AnimatorBehaviour
{
    /// <summary>
    /// Several bits may be set, and Act then runs once for each of those moments; with None it
    /// never runs.
    /// </summary>
    [Authored]
    private StateBehaviourFlags _flags;

    protected abstract void Act(Animator animator);

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEntered(animator, state, layer);
        ActAt(StateBehaviourFlags.Entered, animator);
    }

    protected override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateUpdated(animator, state, layer);
        ActAt(StateBehaviourFlags.Updated, animator);
    }

    protected override void OnStateExited(Animator animator, AnimatorStateInfo state, int layer) => ActAt(StateBehaviourFlags.Exited, animator);

    protected override void OnStateMoved(Animator animator, AnimatorStateInfo state, int layer) => ActAt(StateBehaviourFlags.Moved, animator);

    protected override void OnStateIkPassed(Animator animator, AnimatorStateInfo state, int layer) => ActAt(StateBehaviourFlags.IKPassed, animator);

    protected override void OnMachineEntered(Animator animator, int pathHash) => ActAt(StateBehaviourFlags.MachineEntered, animator);

    protected override void OnMachineExited(Animator animator, int pathHash) => ActAt(StateBehaviourFlags.MachineExited, animator);

    private void ActAt(StateBehaviourFlags moment, Animator animator)
    {
        // With Entered and Updated set the flags are 34: testing Exited (4) gives 0 and nothing
        // happens.
        if ((_flags & moment) != 0)
        {
            Act(animator);
        }
    }
}
