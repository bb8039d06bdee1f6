using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.Utilities;

/// <summary>In the town the back key asks whether to stop playing; the game waits meanwhile.</summary>
public sealed class ExitSandboxAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is SandboxSceneView;

    public override void TriggerAction()
    {
        Locator.Get<PauseService>()?.PauseGame();
        ShowExitPrompt();
    }

    protected override void OnClosed() => Locator.Get<PauseService>()?.ResumeGame();
}
