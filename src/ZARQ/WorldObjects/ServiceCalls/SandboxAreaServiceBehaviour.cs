using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Says whether places load and go by themselves.</summary>
public class SandboxAreaServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_IsServiceAutoHandlingResources = true;
}
