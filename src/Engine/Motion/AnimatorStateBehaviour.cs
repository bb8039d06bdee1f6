namespace Engine.Motion;

/// <summary>How far a state is. The time counts rounds, also of states that don't loop: 1.5 is halfway through the second.</summary>
/// <param name="Hash"><see cref="Animator.Hash"/> of the name; 0 when there is no state.</param>
/// <param name="PathHash">The same of layer, groups and name, joined by dots; no two states share it.</param>
/// <param name="Length">Seconds of a round at speed 1.</param>
public readonly record struct AnimatorStateInfo(string Name, int Hash, int PathHash, float NormalizedTime, float Length, float Speed, bool IsLooping);

/// <summary>
/// Code for a state or a group of states of an animator. Each animator has its own copy with the values of the controller.
/// In a transition the next state is entered at the start, and the old one is left at the end.
/// </summary>
public abstract class AnimatorStateBehaviour
{
    protected internal virtual void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Each time the animator has moved on within the state, from the step after the entry on.</summary>
    protected internal virtual void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>After the pose has been shown: the moment to move the whole object.</summary>
    protected internal virtual void OnStateMoved(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>After that: the moment to bend single bones to where they should reach.</summary>
    protected internal virtual void OnStateIkPassed(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    protected internal virtual void OnStateExited(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>The group this belongs to is entered, before a state in it is chosen.</summary>
    protected internal virtual void OnMachineEntered(Animator animator, int pathHash)
    {
    }

    protected internal virtual void OnMachineExited(Animator animator, int pathHash)
    {
    }

    /// <summary>The animator is gone or has another controller.</summary>
    protected internal virtual void OnDestroyed()
    {
    }
}
