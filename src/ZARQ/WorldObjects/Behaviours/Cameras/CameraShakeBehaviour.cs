using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets the ground shake.</summary>
public class CameraShakeBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_OverrideImpulse;

    [Authored]
    protected ImpulseDefinition m_ImpulseDefinition = new();

    /// <summary>Null for the usual shake of the town's camera.</summary>
    [Authored]
    private CameraImpulse _impulseSource;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(_impulseSource))
        {
            var own = _impulseSource.Definition;
            _impulseSource.Definition = m_OverrideImpulse ? m_ImpulseDefinition : own;
            _impulseSource.Generate();
            _impulseSource.Definition = own;
        }
        else if (m_OverrideImpulse)
        {
            Locator.Get<SandboxCameraService>()?.TriggerCameraShake(m_ImpulseDefinition);
        }
        else
        {
            Locator.Get<SandboxCameraService>()?.TriggerCameraShake();
        }
    }
}
