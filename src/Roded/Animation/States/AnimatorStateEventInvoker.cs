using System;

namespace Roded.Animation.States;

/// <summary>Tells of the moments of a state, to code and to events that are assets.</summary>
public sealed class AnimatorStateEventInvoker : AnimatorBehaviour, IDisposable
{
    public event AnimatorStateEvent StateEntered { add { } remove { } }
    public event AnimatorStateEvent StateExited { add { } remove { } }
    public event AnimatorStateEvent StateIK { add { } remove { } }
    public event AnimatorStateEvent StateMoved { add { } remove { } }
    public event AnimatorStateEvent StateTransitionInEnded { add { } remove { } }
    public event AnimatorStateEvent StateTransitionOutStarted { add { } remove { } }
    public event AnimatorStateEvent StateUpdated { add { } remove { } }
    public event AnimatorStateMachineEvent StateMachineEntered { add { } remove { } }
    public event AnimatorStateMachineEvent StateMachineExited { add { } remove { } }

    /// <summary>Forgets all who listen.</summary>
    public void Dispose()
    {
    }
}
