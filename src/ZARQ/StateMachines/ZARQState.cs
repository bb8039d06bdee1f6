using System;
using Roded.Patterns.States;

namespace ZARQ.StateMachines;

/// <summary>A state that can be broken off.</summary>
public abstract class ZARQState : State, IDisposable
{
    public bool IsStateRunning
    {
        get => IsRunning;
        set => IsRunning = value;
    }

    /// <summary>Called when another state replaces this one before its end.</summary>
    public virtual void OnCancel() => IsRunning = false;

    public virtual void Dispose()
    {
    }
}
