using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.GameScene;
using ZARQ.Marketing;
using ZARQ.Services;

namespace ZARQ.Debugging;

/// <summary>Leads developers from the town to their menu.</summary>
public sealed class DebugMenuOpener : DeveloperPage
{
    private static readonly Rect s_place = new(0, 300, 100, 50);

    protected override void OnGui()
    {
        if (FlowManager.Existing?.CurrentView is SandboxSceneView { State: ViewStateId.Opened } && SandboxSceneView.DisplayDebugButtons && !MarketingModeManager.s_HideUI
            && Gui.Button(s_place, "Debug Menu"))
        {
            TouchManager.Existing?.CancelAllTouches();
            IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter)?.StopMovement(stopMovementHint: true);
            FlowManager.Existing.TriggerAction(FlowConstants.FlowActions.GO_TO_DEBUG_MENU_SCENE);
        }
    }
}
