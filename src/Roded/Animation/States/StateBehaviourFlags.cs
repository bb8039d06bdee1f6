using System;

namespace Roded.Animation.States;

/// <summary>The moments of a state that a behaviour acts on.</summary>
[Flags]
public enum StateBehaviourFlags
{
    None = 0,
    Entered = 2,
    Exited = 4,
    IKPassed = 8,
    Moved = 16,
    Updated = 32,
    MachineEntered = 64,
    MachineExited = 128,
    TransitionInEnded = 256,
    TransitionOutStarted = 512,
}
