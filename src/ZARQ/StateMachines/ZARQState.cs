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

    /// <summary>Another state takes over while this one still runs.</summary>
    public virtual void OnCancel() => IsRunning = false;

    public virtual void Dispose()
    {
    }
}
