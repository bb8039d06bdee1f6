using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Missions;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>The valley is the child's own from now on.</summary>
public sealed class PostLaunchCompletedState : FtuxState
{
    [Authored]
    private string m_WorldType = World.SAUR_VALE;

    public override void OnBegin()
    {
        base.OnBegin();
        var lesson = GetFtuxController<PostLaunchFtuxController>();
        IfAlive(lesson)?.KestanAssetVisual?.SetActive(false);
        VOController.PlayZoneIntroVOs = true;
        VOController.SetVOTypeEnabled(eVOType.LOCKED_BADGE_SHOW_HOLOGRAM, true);
        SetTouches(true);
        AwaitingCallState.s_IsFirstMissionThisSession = true;
        Locator.Get<HeroModeService>()?.TryEnableService(m_WorldType);
        Locator.Get<NPCMissionService>()?.TryEnableService(m_WorldType);
        if (Display(eUIHandlerType.CHARACTER_TRAY) is { } tray)
        {
            tray.Unlock();
            tray.Show(false);
        }
        Display(eUIHandlerType.CANCEL)?.Unlock();
        if (Progression is { } progression)
        {
            progression.SpawnSuperTreatEnabled = true;
            progression.ValuePerTreat = CharacterProgressionService.DEFAULT_VALUE_PER_TREAT;
            progression.SetTreatSpawnEnabled(true);
        }
        CurrentPup?.CharacterProperties.CanDropItemOnTouch = true;
        SetNavigation(true);
        Locator.Get<InteractionService>()?.SetToDefaultMode();
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.ClearLocationKeptInMemory();
            areas.SetAutoHandleAreaResources(true);
        }
        Locator.Get<CharacterService>()?.CheckCharacterFormOnLateUpdate = true;
        FtuxGameEvent.SendEvent(FtuxGameEvent.eEventType.FTUX_COMPLETED, eFtuxType.SAUR_VALE, FtuxGameEvent.eEntryPointType.NONE);
        IfAlive(lesson)?.TryCompleteFtux();
    }
}
