using System;

namespace ZARQ.WorldObjects;

/// <summary>The base of everything that rewards the player for a finished activity, and says when it is over.</summary>
public abstract class WorldObjectPayoffBehaviour : WorldObjectBehavior
{
    protected bool m_IsDone;

    /// <summary>Told once when the payoff is over, then forgotten.</summary>
    public event Action<WorldObjectPayoffBehaviour> OnDone
    {
        add { }
        remove { }
    }

    public bool IsDone => m_IsDone;

    protected virtual void OnPayoffDone()
    {
    }
}
