using System;
using Engine.Objects;
using Roded.Patterns.Observer;

namespace Roded.Patterns.States;

/// <summary>
/// A state of a <see cref="Context"/>. To end, it names the next state and says that it is done; the context switches in its next frame.
/// </summary>
public abstract class State : SubjectObserver
{
    public Action<State> OnStateBegin;

    [NotAuthored]
    public bool IsRunning;

    private Context _currentContext;

    public virtual Context CurrentContext
    {
        get => _currentContext;
        set => _currentContext = value;
    }

    public bool IsDone { get; set; }

    public string StateId { get; set; }

    public string NextStateID { get; set; }

    /// <summary>Called once when the state ends, then forgotten.</summary>
    public Action OnStateDone { get; set; }

    public virtual void AssignContext(Context context) => _currentContext = context;

    public virtual void OnBegin()
    {
        OnStateBegin?.Invoke(this);
        IsRunning = true;
        IsDone = false;
    }

    public virtual void OnEnd()
    {
        IsRunning = false;
        var done = OnStateDone;
        OnStateDone = null;
        done?.Invoke();
    }

    public virtual void UpdateState()
    {
    }

    public virtual void LateUpdateState()
    {
    }

    public virtual string GetNextStateId() => NextStateID;
}
