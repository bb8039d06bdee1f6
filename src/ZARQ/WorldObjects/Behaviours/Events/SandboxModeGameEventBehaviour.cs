using Engine.Objects;
using static ZARQ.Utilities.SandboxModeGameEvent;

namespace ZARQ.WorldObjects;

/// <summary>Turns the town into a race track, or back. If the area is unloaded before that, the town turns back by itself.</summary>
public class SandboxModeGameEventBehaviour : WorldObjectBehavior
{
    // The behaviour that has turned the town into a race track or a shooting range; null while it is a town.
    private static SandboxModeGameEventBehaviour s_changedBy;

    [Authored]
    protected SandboxMode m_NewMode;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_NewMode != SandboxMode.None)
        {
            s_changedBy = m_NewMode == SandboxMode.Sandbox ? null : this;
            SendEvent(m_NewMode, CurrentWorldObject);
        }
    }

    public override void Dispose()
    {
        if (ReferenceEquals(s_changedBy, this))
        {
            s_changedBy = null;
            SendEvent(SandboxMode.Sandbox, CurrentWorldObject);
        }
        base.Dispose();
    }
}
