using ZARQ.Minigames;
using ZARQ.UI;

namespace ZARQ.Utilities;

/// <summary>In a minigame the back key is its pause button.</summary>
public sealed class MinigamesGoToPauseAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is MinigameView { IsGameplayState: true };

    public override void TriggerAction() => FindHandler(eUIHandlerType.PAUSE)?.UIButton?.OnButtonFire();
}
