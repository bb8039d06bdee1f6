using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that a pup bumps into the object.</summary>
public class SandboxCollisionTelemetryGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate = true;

    protected override bool TriggersOnActivate => m_TriggerOnActivate;

    protected override bool TriggersOnDeactivate => m_TriggerOnDeactivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        SandboxCollisionTelemetryGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData);
    }
}
