/*
 * Passes on the moments of a state, each to an asset event first and then to the C# event, if its
 * flag is set. The end of the way in and the start of the way out are not callbacks of their own:
 * they are worked out by comparing the state's hash with the layer's current and next states. Two
 * booleans keep each of them to once per stay in the state. The argument objects are shared
 * between events and refilled by Tell just before use.
 */
using System;
using Engine.Motion;
using Engine.Objects;
using Roded.Events;

namespace Roded.Animation.States;

/// <summary>Tells of the moments of a state, to code and to events that are assets.</summary>
public sealed class AnimatorStateEventInvoker : AnimatorBehaviour, IDisposable
{
    /// <summary>
    /// Also decides whether the transitions are looked for: without their bits the layer is not
    /// asked for its states.
    /// </summary>
    [Authored]
    private StateBehaviourFlags _flags;

    [Authored]
    private ScriptableAnimatorStateEvent _stateEnteredEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateExitedEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateIKEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateMovedEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateTransitionInEndedEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateTransitionOutStartedEvent;

    [Authored]
    private ScriptableAnimatorStateEvent _stateUpdatedEvent;

    [Authored]
    private ScriptableAnimatorStateMachineEvent _stateMachineEnteredEvent;

    [Authored]
    private ScriptableAnimatorStateMachineEvent _stateMachineExitedEvent;

    /// <summary>
    /// Created at the first state machine event that is told and reused afterwards, so a listener
    /// that keeps it will see it change.
    /// </summary>
    private AnimatorStateMachineEventArgs _stateMachineEventArgs;
    /// <summary>
    /// True once the end of the way in has been told; entering and exiting clear it.
    /// </summary>
    private bool _hasTransitionedIn;
    private bool _isTransitioningOut;

    public event AnimatorStateEvent StateEntered;
    public event AnimatorStateEvent StateExited;
    public event AnimatorStateEvent StateIK;
    public event AnimatorStateEvent StateMoved;

    /// <summary>The state has the layer to itself.</summary>
    public event AnimatorStateEvent StateTransitionInEnded;

    public event AnimatorStateEvent StateTransitionOutStarted;
    public event AnimatorStateEvent StateUpdated;
    public event AnimatorStateMachineEvent StateMachineEntered;
    public event AnimatorStateMachineEvent StateMachineExited;

    /// <summary>Forgets all who listen.</summary>
    public void Dispose()
    {
        // Only the C# events are cleared. The asset events stay wired and are still invoked if a
        // moment comes later.
        StateEntered = StateExited = StateIK = StateMoved = StateTransitionInEnded = StateTransitionOutStarted = StateUpdated = null;
        StateMachineEntered = StateMachineExited = null;
    }

    protected override void OnDestroyed() => Dispose();

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEntered(animator, state, layer);
        // Has to come before TellOfWayIn, which may set the first of them again within this same
        // call.
        _hasTransitionedIn = _isTransitioningOut = false;
        Tell(StateBehaviourFlags.Entered, _stateEnteredEvent, StateEntered, animator, state, layer);
        // If the layer already has this state as its current one, the way in is over at once,
        // right after Entered. Otherwise each update looks again.
        TellOfWayIn(animator, state, layer);
    }

    protected override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
        // Runs first so that listeners read the current Iteration from the sender. It may also
        // raise Looped, which therefore comes before StateUpdated.
        base.OnStateUpdated(animator, state, layer);
        Tell(StateBehaviourFlags.Updated, _stateUpdatedEvent, StateUpdated, animator, state, layer);
        TellOfWayIn(animator, state, layer);
        TellOfWayOut(animator, state, layer);
    }

    protected override void OnStateExited(Animator animator, AnimatorStateInfo state, int layer)
    {
        // Catches a way out that no update has seen, and keeps its event ahead of Exited.
        TellOfWayOut(animator, state, layer);
        Tell(StateBehaviourFlags.Exited, _stateExitedEvent, StateExited, animator, state, layer);
        _hasTransitionedIn = _isTransitioningOut = false;
    }

    protected override void OnStateIkPassed(Animator animator, AnimatorStateInfo state, int layer)
        => Tell(StateBehaviourFlags.IKPassed, _stateIKEvent, StateIK, animator, state, layer);

    protected override void OnStateMoved(Animator animator, AnimatorStateInfo state, int layer)
        => Tell(StateBehaviourFlags.Moved, _stateMovedEvent, StateMoved, animator, state, layer);

    protected override void OnMachineEntered(Animator animator, int pathHash)
        => Tell(StateBehaviourFlags.MachineEntered, _stateMachineEnteredEvent, StateMachineEntered, animator, pathHash);

    protected override void OnMachineExited(Animator animator, int pathHash)
        => Tell(StateBehaviourFlags.MachineExited, _stateMachineExitedEvent, StateMachineExited, animator, pathHash);

    private void TellOfWayIn(Animator animator, AnimatorStateInfo state, int layer)
    {
        // While another state is still the layer's current one the hashes differ, and the question
        // stays open for the next update. A state that passes into itself has the same hash on
        // both sides, so it counts as arrived at once.
        if (!_hasTransitionedIn && Has(StateBehaviourFlags.TransitionInEnded) && animator.GetCurrentState(layer).Hash == state.Hash)
        {
            _hasTransitionedIn = true;
            Tell(StateBehaviourFlags.TransitionInEnded, _stateTransitionInEndedEvent, StateTransitionInEnded, animator, state, layer);
        }
    }

    private void TellOfWayOut(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_isTransitioningOut || !Has(StateBehaviourFlags.TransitionOutStarted))
        {
            return;
        }
        var next = animator.GetNextState(layer).Hash;
        // A next hash of 0 is taken to mean that nothing follows, so the state is on its way out
        // only if another is current already. Otherwise the next state decides. For a state with
        // hash 7: next 0 and current 7 is no, next 0 and current 9 is yes, next 9 is yes. Next 7
        // is no, which keeps the way in from passing for a way out.
        if (next == 0 ? animator.GetCurrentState(layer).Hash != state.Hash : next != state.Hash)
        {
            _isTransitioningOut = true;
            Tell(StateBehaviourFlags.TransitionOutStarted, _stateTransitionOutStartedEvent, StateTransitionOutStarted, animator, state, layer);
        }
    }

    private bool Has(StateBehaviourFlags moment) => (_flags & moment) != 0;

    /// <summary>
    /// The listeners are handed over as they stand at the call, so one that the asset event adds or
    /// removes makes a difference only from the next event on.
    /// </summary>
    private void Tell(
        StateBehaviourFlags moment, ScriptableEvent<IAnimatorStateEventArgs> asset, AnimatorStateEvent listeners,
        Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!Has(moment))
        {
            return;
        }
        Fill(animator, state, layer);
        if (Alive(asset))
        {
            asset.Invoke(StateEventArgs);
        }
        listeners?.Invoke(this, StateEventArgs);
    }

    /// <summary>
    /// The same for a state machine, which is known only by its path hash and so has neither state
    /// nor layer to pass on.
    /// </summary>
    private void Tell(
        StateBehaviourFlags moment, ScriptableEvent<IAnimatorStateMachineEventArgs> asset, AnimatorStateMachineEvent listeners,
        Animator animator, int pathHash)
    {
        if (!Has(moment))
        {
            return;
        }
        _stateMachineEventArgs ??= new AnimatorStateMachineEventArgs();
        (_stateMachineEventArgs.Animator, _stateMachineEventArgs.StateMachinePathHash) = (animator, pathHash);
        if (Alive(asset))
        {
            asset.Invoke(_stateMachineEventArgs);
        }
        listeners?.Invoke(this, _stateMachineEventArgs);
    }
}
