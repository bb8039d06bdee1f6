using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Switches the loading of areas off or on.</summary>
public class SandboxAreaServiceBehaviour : PassingChangeBehavior
{
    [Authored]
    protected bool m_IsServiceAutoHandlingResources = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        SetHeld(Locator.Get<SandboxAreaService>()?.AutoHandlingOff, !m_IsServiceAutoHandlingResources);
    }
}
