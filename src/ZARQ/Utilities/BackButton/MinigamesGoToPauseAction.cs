using ZARQ.GameScene;
using ZARQ.UI;

namespace ZARQ.Utilities;

/// <summary>In a minigame the back key is its pause button.</summary>
public sealed class MinigamesGoToPauseAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is GameSceneView && FindHandler(eUIHandlerType.PAUSE) is { IsShowing: true };

    public override void TriggerAction() => FindHandler(eUIHandlerType.PAUSE)?.UIButton?.OnButtonFire();
}
