using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that a pup bumps into the object.</summary>
public class SandboxCollisionTelemetryGameEventBehaviour : SelfTriggeringBehavior
{
    public SandboxCollisionTelemetryGameEventBehaviour() => (m_TriggerOnActivate, m_TriggerOnDeactivate) = (true, true);

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        SandboxCollisionTelemetryGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData);
    }
}
