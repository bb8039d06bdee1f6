using Roded.Flow;
using Roded.Pausing;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The button that opens the tray of pups.</summary>
public class CharacterTrayUIHandler : UIHandler
{
    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged += OnAreaChanged;
    }

    public override void Dispose()
    {
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged -= OnAreaChanged;
        base.Dispose();
    }

    protected override void OnButtonFired()
    {
        base.OnButtonFired();
        Locator.Get<TouchNavigationService>()?.GiveUpWay();
        var pup = Locator.Get<CharacterService>()?.CurrentCharacter;
        if (Alive(pup) && pup.IsCharacterBusy)
        {
            return;
        }
        // Where the way is closed nobody would end the pause.
        if (FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.GO_TO_CHARACTER_TRAY) == true)
        {
            IfAlive(pup)?.ForceSetIdle();
            PauseManager.Instance.Pause();
        }
    }

    // Where each place has its own pup there is nothing to choose.
    private void OnAreaChanged(Location from, Location to)
    {
        if (GameConstants.ChangeToLockedCharacterOnTeleport.Contains(GameConstants.GetWorld(to)))
        {
            m_UIService.RemoveUIHandlerFromDefaultList(this);
            Hide(false);
        }
        else
        {
            m_UIService.AddUIHandlerToDefaultList(this);
        }
    }
}
