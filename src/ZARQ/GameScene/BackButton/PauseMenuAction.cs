using ZARQ.GameScene;

namespace ZARQ.Utilities;

/// <summary>A pause menu knows itself what back means.</summary>
public sealed class PauseMenuAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is PauseMenuView;

    public override void TriggerAction() => ((PauseMenuView)CurrentView).TriggerBackButton();
}
