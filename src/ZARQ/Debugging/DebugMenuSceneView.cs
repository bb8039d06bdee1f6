using Engine.Device;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using Roded.Touches;
using Roded.Workshop;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.GameScene;
using ZARQ.Marketing;
using ZARQ.Services;

namespace ZARQ.Debugging;

/// <summary>The developers' menu as a screen of its own over the town.</summary>
public sealed class DebugMenuSceneView : View;

/// <summary>Draws the menu over the whole picture while its screen is open.</summary>
public sealed class DebugMenuPage : DeveloperPage
{
    private readonly DebugMenuButtons _buttons = new();

    protected override void OnGui() => _buttons.Draw(new Rect(0, 0, Window.Width, Window.Height),
        showsButtons: SandboxSceneView.DisplayDebugButtons && IfAlive(FlowManager.Existing?.CurrentView) is { State: ViewStateId.Opened });
}

/// <summary>Opens it from the town, in development builds.</summary>
public sealed class DebugMenuOpener : DeveloperPage
{
    private static readonly Rect s_place = new(0, 300, 100, 50);

    protected override void OnGui()
    {
        if (!SandboxSceneView.DisplayDebugButtons || MarketingModeManager.s_HideUI || Dashboard.IsOpen || IfAlive(FlowManager.Existing?.CurrentView) is not SandboxSceneView { State: ViewStateId.Opened }
            || !Gui.Button(s_place, "Debug Menu"))
        {
            return;
        }
        TouchManager.Existing?.CancelAllTouches();
        IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter)?.StopMovement(stopMovementHint: false);
        FlowManager.Existing.TriggerAction(FlowConstants.FlowActions.GO_TO_DEBUG_MENU_SCENE);
    }
}
