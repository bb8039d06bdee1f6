using ZARQ.Minigames;

namespace ZARQ.Utilities;

/// <summary>Before a minigame the back key begins it.</summary>
public sealed class ReadyCheckAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is MinigameReadyCheckView;

    public override void TriggerAction() => ((MinigameReadyCheckView)CurrentView).CloseView();
}
