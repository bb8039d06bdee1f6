using System;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Tells when a state has come to a certain point of its round.</summary>
public sealed class AnimatorMoment : AnimatorBehaviour, IDisposable
{
    [Authored]
    private ScriptableAnimatorStateEvent _event;

    /// <summary>Whether it happens only once each time that the state is entered, instead of once a round.</summary>
    [Authored]
    private bool _isOneShot;

    /// <summary>At 3, for instance, it happens in the first of every three rounds.</summary>
    [Authored]
    private int _iterationInterval = 1;

    /// <summary>0 to 1.</summary>
    [Authored]
    private float _normalizedTime;

    /// <summary>Whether it only happens while a float parameter is at least the least value and below the greatest.</summary>
    [Authored]
    private bool _useParameter;

    [Authored]
    private string _parameterName = "";

    [Authored]
    private float _parameterMinValue;

    [Authored]
    private float _parameterMaxValue;

    private bool _hasTriggered;
    private bool _hasTriggeredForIteration;

    public event AnimatorStateEvent Triggered;

    public void Dispose() => Triggered = null;

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEntered(animator, state, layer);
        _hasTriggered = _hasTriggeredForIteration = false;
    }

    protected override void OnStateUpdated(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateUpdated(animator, state, layer);
        if (!IsDue(state) || !IsInRange(animator))
        {
            return;
        }
        _hasTriggered = _hasTriggeredForIteration = true;
        Fill(animator, state, layer);
        if (Alive(_event))
        {
            _event.Invoke(StateEventArgs);
        }
        Guard.Raise(Triggered, heard => heard(this, StateEventArgs));
    }

    protected override void OnLooped()
    {
        base.OnLooped();
        _hasTriggeredForIteration = false;
    }

    protected override void OnDestroyed() => Dispose();

    private bool IsInRange(Animator animator)
        => !_useParameter || (animator.GetFloat(_parameterName) is var value && value >= _parameterMinValue && value < _parameterMaxValue);

    private bool IsDue(AnimatorStateInfo state)
        => !_hasTriggeredForIteration
            && state.NormalizedTime - Iteration >= Math.Clamp(_normalizedTime, 0, 1)
            && Iteration % Math.Max(1, _iterationInterval) == 0
            && !(_isOneShot && _hasTriggered);
}
