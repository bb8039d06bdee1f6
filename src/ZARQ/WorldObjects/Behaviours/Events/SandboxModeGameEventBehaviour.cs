using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Turns the town into a race track, or back.</summary>
public class SandboxModeGameEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected SandboxModeGameEvent.SandboxMode m_NewMode;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_NewMode != SandboxModeGameEvent.SandboxMode.None)
        {
            SandboxModeGameEvent.SendEvent(m_NewMode, CurrentWorldObject);
        }
    }
}
