using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that a pup bumps into the object.</summary>
public class SandboxCollisionTelemetryGameEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate = true;
}
