using System;

namespace Roded.Animation.States;

/// <summary>Tells when a state has come to a certain point of its round.</summary>
public sealed class AnimatorMoment : AnimatorBehaviour, IDisposable
{
    public event AnimatorStateEvent Triggered { add { } remove { } }

    public void Dispose()
    {
    }
}
