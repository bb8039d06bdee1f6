using System;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>The base of everything that rewards the player for a finished activity, and says when it is over.</summary>
public abstract class WorldObjectPayoffBehaviour : WorldObjectBehavior
{
    protected bool m_IsDone;

    private Action<WorldObjectPayoffBehaviour> m_OnDone;

    /// <summary>Raised when the payoff is over; then all handlers are removed.</summary>
    public event Action<WorldObjectPayoffBehaviour> OnDone { add => Handlers.AddOnce(ref m_OnDone, value); remove => m_OnDone -= value; }

    public bool IsDone => m_IsDone;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsDone = false;
        if (CurrentWorldObject is { } thing)
        {
            Locator.Get<SandboxCameraService>()?.Spotlight.ShowFaceAt(thing);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_OnDone = null;
    }

    protected virtual void OnPayoffDone()
    {
        m_IsDone = true;
        var listeners = m_OnDone;
        m_OnDone = null;
        Guard.Raise(listeners, this);
    }
}
