using ZARQ.GameScene;

namespace ZARQ.Utilities;

/// <summary>The pause menu handles the back key itself.</summary>
public sealed class PauseMenuAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is PauseMenuView;

    public override void TriggerAction() => ((PauseMenuView)CurrentView).TriggerBackButton();
}
