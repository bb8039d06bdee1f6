using Engine.Objects;
using Roded.Flow;
using ZARQ.GameScene;

namespace ZARQ.WorldObjects;

/// <summary>Takes the back button away, or gives it back.</summary>
public class BackButtonServiceBehaviour : PassingChangeBehavior<BackButtonServiceBehaviour>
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
            SetHolds(m_ForceIgnoreBackButton);
            SetIgnored(m_ForceIgnoreBackButton);
        }
    }

    protected override void PutBack() => SetIgnored(false);

    private static void SetIgnored(bool isIgnored)
    {
        if (FlowManager.Existing?.CurrentView is SandboxSceneView { SandboxBackButtonService: { } backButton })
        {
            backButton.ForceIgnoreBackButton = isIgnored;
        }
    }
}
