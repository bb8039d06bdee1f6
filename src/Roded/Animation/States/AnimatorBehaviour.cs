using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>A behaviour of a state that counts its rounds and can be found by an id.</summary>
public abstract class AnimatorBehaviour : AnimatorStateBehaviour, IAnimatorBehaviour
{
    [Authored]
    private string _id = "";

    private float _previousNormalizedTime;
    private AnimatorStateEventArgs _stateEventArgs;

    /// <summary>A new round of a looping state begins.</summary>
    public event AnimatorStateEvent Looped;

    public virtual string ID => _id;

    public virtual int Iteration { get; private set; }

    // Each copy of the behaviour needs its own.
    private protected AnimatorStateEventArgs StateEventArgs => _stateEventArgs ??= new AnimatorStateEventArgs();

    /// <summary>The animator's first behaviour of that type and id, or null; capitals don't matter.</summary>
    public static T Find<T>(Animator animator, string id) where T : AnimatorBehaviour
    {
        ThrowIfMissing(animator);
        return Find(animator.GetBehaviours<T>(), id);
    }

    internal static T Find<T>(IReadOnlyList<T> behaviours, string id) where T : class, IAnimatorBehaviour
    {
        ArgumentNullException.ThrowIfNull(behaviours);
        ArgumentNullException.ThrowIfNull(id);
        foreach (var behaviour in behaviours)
        {
            if (Alive(behaviour) && string.Equals(behaviour.ID, id, StringComparison.OrdinalIgnoreCase))
            {
                return behaviour;
            }
        }
        return null;
    }

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
        => (Iteration, _previousNormalizedTime) = (0, state.NormalizedTime);

    protected override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
        Iteration = (int)state.NormalizedTime;
        var time = state.NormalizedTime - Iteration;
        var isNewRound = state.IsLooping && time < _previousNormalizedTime;
        _previousNormalizedTime = time;
        if (isNewRound)
        {
            Fill(animator, state, layer);
            OnLooped();
        }
    }

    protected virtual void OnLooped() => Guard.Raise(Looped, heard => heard(this, StateEventArgs));

    private protected void Fill(Animator animator, AnimatorStateInfo state, int layer)
        => (StateEventArgs.Animator, StateEventArgs.StateInfo, StateEventArgs.LayerIndex) = (animator, state, layer);
}
