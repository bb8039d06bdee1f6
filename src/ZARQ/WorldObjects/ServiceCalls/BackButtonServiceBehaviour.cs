using Engine.Objects;
using Roded.Flow;
using ZARQ.GameScene;

namespace ZARQ.WorldObjects;

/// <summary>Takes the back button away, or gives it back.</summary>
public class BackButtonServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SetBackButtonIgnoreStatus;

    [Authored]
    protected bool m_ForceIgnoreBackButton;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_SetBackButtonIgnoreStatus && FlowManager.Existing?.CurrentView is SandboxSceneView { SandboxBackButtonService: { } backButton })
        {
            backButton.ForceIgnoreBackButton = m_ForceIgnoreBackButton;
        }
    }
}
