namespace ZARQ.GameScene;

/// <summary>In the town, home and back simply go on with the game.</summary>
public sealed class SandboxPauseMenu : PauseMenu
{
    public override void TriggerBackButton() => ResumeScene();

    protected override void TriggerHomeButtonAction() => ResumeScene();
}
