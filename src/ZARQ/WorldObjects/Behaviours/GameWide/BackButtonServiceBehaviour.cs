using Engine.Objects;
using Roded.Flow;
using ZARQ.GameScene;

namespace ZARQ.WorldObjects;

/// <summary>Switches the back button off or on.</summary>
public class BackButtonServiceBehaviour : PassingChangeBehavior
{
    [Authored]
    protected bool m_SetBackButtonIgnoreStatus;

    [Authored]
    protected bool m_ForceIgnoreBackButton;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_SetBackButtonIgnoreStatus)
        {
            SetHeld(FlowManager.Existing?.CurrentView is SandboxSceneView { SandboxBackButtonService: { } town } ? town.BackButtonOff : null, m_ForceIgnoreBackButton);
        }
    }
}
