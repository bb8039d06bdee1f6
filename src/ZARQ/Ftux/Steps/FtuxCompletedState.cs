using ZARQ.Missions;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>The first lesson is over: everything in the town answers from now on, and things that were mended stay whole.</summary>
public sealed class FtuxCompletedState : FtuxState
{
    public override void OnBegin()
    {
        base.OnBegin();
        VOController.PlayZoneIntroVOs = true;
        VOController.SetVOTypeEnabled(eVOType.LOCKED_BADGE_SHOW_HOLOGRAM, true);
        SetTouches(true);
        AwaitingCallState.s_IsFirstMissionThisSession = true;
        Locator.Get<HeroModeService>()?.TryEnableService(World.HARBOR_VALE);
        GetFtuxController<FtuxController>()?.SetAreas(false);
        GetFtuxController<FtuxController>()?.BringButton(eUIHandlerType.CHARACTER_TRAY);
        GetFtuxController<FtuxController>()?.BringButton(eUIHandlerType.WORLD_MAP);
        Display(eUIHandlerType.TREAT_COUNTER)?.Unlock();
        Display(eUIHandlerType.CANCEL)?.Unlock();
        if (Progression is { } progression)
        {
            progression.SpawnSuperTreatEnabled = true;
            progression.ValuePerTreat = CharacterProgressionService.DEFAULT_VALUE_PER_TREAT;
            progression.SetTreatSpawnEnabled(true);
        }
        ActivityBar?.ReleasePrefab();
        CurrentPup?.CharacterProperties.CanDropItemOnTouch = true;
        SetNavigation(true);
        Locator.Get<InteractionService>()?.SetToDefaultMode();
        FtuxGameEvent.SendEvent(FtuxGameEvent.eEventType.FTUX_COMPLETED, eFtuxType.HARBOR_VALE, FtuxGameEvent.eEntryPointType.NONE);
        Locator.Get<NPCMissionService>()?.StartMissionGenerationTimer(restart: false);
        GetFtuxController<BaseFtuxController>()?.TryCompleteFtux();
    }
}
