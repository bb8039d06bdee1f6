using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Says whether places load and go by themselves.</summary>
public class SandboxAreaServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_IsServiceAutoHandlingResources = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Locator.Get<SandboxAreaService>()?.SetAutoHandleAreaResources(m_IsServiceAutoHandlingResources);
    }
}
