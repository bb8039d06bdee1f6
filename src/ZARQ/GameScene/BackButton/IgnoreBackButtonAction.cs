using Roded.Flow;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Ftux;
using ZARQ.GameScene;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI;

namespace ZARQ.Utilities;

/// <summary>Swallows the back key while something goes on that must not be broken off.</summary>
public sealed class IgnoreBackButtonAction(SandboxBackButtonService service) : BackButtonAction
{
    public override bool CanTriggerAction()
    {
        if (Locator.Get<LoadingScreenService>() is { IsLoadingScreenShowingOrShown: true })
        {
            return true;
        }
        if (CurrentView is IMapView || FlowManager.Existing?.CurrentViewNode is { DefaultAction.Length: > 0 })
        {
            // To close such a screen breaks off nothing: beneath it all waits.
            return false;
        }
        var pup = IfAlive(Locator.Get<CharacterService>())?.CurrentCharacter;
        return service.ForceIgnoreBackButton
            // Where a lesson waits for a finger one may also stop playing: nothing else leads out of a game that fills the screen.
            || (Lessons.IsInProgress && CurrentView is SandboxSceneView && TouchManager.Existing is not { IsHandlingTouches: true })
            || (Alive(pup) && pup.IsCharacterBusy && FindHandler(eUIHandlerType.CANCEL) is { IsLocked: true, Status: EliteUIPanel.ePanelStatus.HIDDEN })
            || FindHandler(eUIHandlerType.COUNTDOWN) is { IsShowing: true }
            || FindHandler(eUIHandlerType.TEXT) is { IsShowing: true }
            || (CharacterRaceController.IsPlayerRacing && FindHandler(eUIHandlerType.PAUSE) is { IsShowing: false })
            // A gift that fills the picture would hide the question.
            || (CurrentView is SandboxSceneView && ItemProgressionService.PayoffInProgress());
    }

    public override void TriggerAction()
    {
    }
}
