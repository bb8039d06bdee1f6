/*
 * Connects a scene component to the invoker that an animator carries under an authored id, and
 * hands the moments chosen by flags to abstract methods. Enabling the component registers it,
 * disabling unregisters it, and setting the animator does both in turn. The invoker that was found
 * is remembered, so the handlers come off the same object they were put on, even if the animator
 * has changed since.
 */
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Listens to the state of an animator that carries an invoker of its id.</summary>
public abstract class AnimatorStateEventHandler : SceneComponent
{
    [Authored]
    private Animator _animator;

    [Authored]
    private string _behaviourID;

    [Authored]
    private StateBehaviourFlags _flags;

    // The source of the events. Another animator, or another controller, has its own.
    private AnimatorStateEventInvoker _invoker;

    /// <summary>Setting it listens to the new one at once.</summary>
    [AliveOrNull]
    public Animator Animator
    {
        get => IfAlive(_animator);
        set
        {
            // Needed when the new value is missing: Register does not run then, and the old
            // invoker would go on calling this component.
            Unregister();
            _animator = value;
            if (Alive(value))
            {
                Register();
            }
        }
    }

    /// <summary>The first of that id, or null; capitals don't matter.</summary>
    public static T GetBehaviour<T>(IReadOnlyList<T> behaviours, string id) where T : class, IAnimatorBehaviour => AnimatorBehaviour.Find(behaviours, id);

    protected override void OnEnabled()
    {
        // Register uses the animator without checking it, so a missing one has to stop here.
        ThrowIfMissing(_animator, "animator");
        Register();
    }

    protected override void OnDisabled() => Unregister();

    protected abstract void OnStateEntered(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateExited(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateIKPassed(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateMoved(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateUpdated(IAnimatorBehaviour sender, IAnimatorStateEventArgs args);

    protected abstract void OnStateMachineEntered(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args);

    protected abstract void OnStateMachineExited(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs args);

    private void Register()
    {
        // Makes repeated calls harmless. Without it, setting the animator and then enabling the
        // component would subscribe twice, and each moment would arrive twice.
        Unregister();
        // An empty id, or one that no invoker has, ends here quietly with nothing subscribed and
        // _invoker still null.
        if (string.IsNullOrEmpty(_behaviourID) || GetBehaviour(_animator.GetBehaviours<AnimatorStateEventInvoker>(), _behaviourID) is not { } invoker)
        {
            return;
        }
        _invoker = invoker;
        // The flags are read only while registering, so a later change counts from the next
        // registration. The invoker checks flags of its own too: a moment arrives only if both
        // have its bit.
        if (Has(StateBehaviourFlags.Entered))
        {
            invoker.StateEntered += OnStateEntered;
        }
        if (Has(StateBehaviourFlags.Exited))
        {
            invoker.StateExited += OnStateExited;
        }
        if (Has(StateBehaviourFlags.IKPassed))
        {
            invoker.StateIK += OnStateIKPassed;
        }
        if (Has(StateBehaviourFlags.Moved))
        {
            invoker.StateMoved += OnStateMoved;
        }
        if (Has(StateBehaviourFlags.Updated))
        {
            invoker.StateUpdated += OnStateUpdated;
        }
        if (Has(StateBehaviourFlags.MachineEntered))
        {
            invoker.StateMachineEntered += OnStateMachineEntered;
        }
        if (Has(StateBehaviourFlags.MachineExited))
        {
            invoker.StateMachineExited += OnStateMachineExited;
        }
    }

    private void Unregister()
    {
        if (_invoker is not { } invoker)
        {
            return;
        }
        _invoker = null;
        // All the handlers are removed without asking the flags, which may have changed since
        // registering. Removing one that was never added does nothing.
        invoker.StateEntered -= OnStateEntered;
        invoker.StateExited -= OnStateExited;
        invoker.StateIK -= OnStateIKPassed;
        invoker.StateMoved -= OnStateMoved;
        invoker.StateUpdated -= OnStateUpdated;
        invoker.StateMachineEntered -= OnStateMachineEntered;
        invoker.StateMachineExited -= OnStateMachineExited;
    }

    private bool Has(StateBehaviourFlags moment) => (_flags & moment) != 0;
}
