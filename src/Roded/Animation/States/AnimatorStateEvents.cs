using Engine.Motion;
using Roded.Events;

namespace Roded.Animation.States;

/// <summary>Speaks for a state of an animator.</summary>
public interface IAnimatorBehaviour
{
    /// <summary>The id by which components find the event.</summary>
    string ID { get; }

    /// <summary>How many whole rounds of the state are over.</summary>
    int Iteration { get; }
}

/// <summary>Filled anew for each event: take out what you keep.</summary>
public interface IAnimatorStateEventArgs
{
    Animator Animator { get; }

    int LayerIndex { get; }

    AnimatorStateInfo StateInfo { get; }
}

/// <inheritdoc cref="IAnimatorStateEventArgs"/>
public interface IAnimatorStateMachineEventArgs
{
    Animator Animator { get; }

    int StateMachinePathHash { get; }
}

public sealed class AnimatorStateEventArgs : IAnimatorStateEventArgs
{
    public Animator Animator { get; set; }

    public int LayerIndex { get; set; }

    public AnimatorStateInfo StateInfo { get; set; }
}

public sealed class AnimatorStateMachineEventArgs : IAnimatorStateMachineEventArgs
{
    public Animator Animator { get; set; }

    public int StateMachinePathHash { get; set; }
}

public delegate void AnimatorStateEvent(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

public delegate void AnimatorStateMachineEvent(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args);

/// <summary>Events of states that are assets, for content to wire.</summary>
public sealed class ScriptableAnimatorStateEvent : ScriptableEvent<IAnimatorStateEventArgs>;

public sealed class ScriptableAnimatorStateMachineEvent : ScriptableEvent<IAnimatorStateMachineEventArgs>;

public sealed class ScriptableAnimatorStateEventHandler : ScriptableEventHandler<IAnimatorStateEventArgs>;

public sealed class ScriptableAnimatorStateMachineEventHandler : ScriptableEventHandler<IAnimatorStateMachineEventArgs>;
