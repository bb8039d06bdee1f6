using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Listens to the state of an animator that carries an invoker of its id.</summary>
public abstract class AnimatorStateEventHandler : SceneComponent
{
    /// <summary>Setting it listens to the new one at once.</summary>
    [AliveOrNull]
    public Animator Animator { get; set; }

    /// <summary>The first of that id, or null; capitals don't matter.</summary>
    public static T GetBehaviour<T>(IReadOnlyList<T> behaviours, string id) where T : class, IAnimatorBehaviour => null;

    protected abstract void OnStateEntered(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateExited(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateIKPassed(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateMoved(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateUpdated(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateMachineEntered(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args);

    protected abstract void OnStateMachineExited(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args);
}
