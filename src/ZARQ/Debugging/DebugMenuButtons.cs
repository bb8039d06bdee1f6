using System;
using System.Collections.Generic;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using Roded.Touches;
using Roded.Workshop;
using ZARQ.Characters;
using ZARQ.Culling;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.Hardware;
using ZARQ.Missions;
using ZARQ.NPC;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Debugging;

/// <summary>What developers can change while the game runs.</summary>
public sealed class DebugMenuButtons : DebugButtonGrid
{
    private const int PlacesInAColumn = 9;

    private static readonly List<CharacterName> s_pups = [.. GameConstants.Characters[GameConstants.AvailableCharactersKey], .. GameConstants.Characters[GameConstants.ComingSoonCharactersKey]];

    private int _pup;

    /// <summary>To the first place of the world that only developers see.</summary>
    public static void GoToDebugLocation()
    {
        if (GameConstants.WorldToLocation.GetValueOrDefault(World.DEBUG_WORLD) is [var yard, ..])
        {
            ZARQStore.AreUnreleasedPacksActive = true;
            GoTo(yard);
        }
    }

    protected override void DrawDeviceDebug()
    {
        ShowDate();
        ShowDevice();
        ShowProgress();
        ShowPups();
        ShowCalls();
        ShowPlaces();
        if (Button(5, 0, "Print Activity Datas"))
        {
            Locator.Get<SandboxSaveService>()?.SandboxInfoHandler.PrintInfoLog();
        }
        if (Button(5, 12, $"UnReleased\nPacks:\n{(ZARQStore.AreUnreleasedPacksActive ? "active" : "inactive")}"))
        {
            ZARQStore.AreUnreleasedPacksActive ^= true;
            if (Locator.Get<SandboxAreaService>() is { } areas)
            {
                areas.WorldHandler.SetLockUnReleasedAreas();
                areas.TryUnloadUnreleasedAreas();
            }
            ReloadGameScene();
        }
        if (Button(6, 12, "Reset Sandbox") && Locator.Get<SandboxSaveService>() is { } saves)
        {
            saves.ResetWorldState(Location.None, isTriggeredByFtux: false);
            ReloadGameScene();
        }
    }

    // What comes with the next day can be seen today.
    private void ShowDate()
    {
        Label(0, 5, ValidatedTimeHelper.CurrentTime.ToShortDateString());
        foreach (var (column, row, days) in new[] { (0, 6, -1), (1, 6, 1), (0, 7, -10), (1, 7, 10) })
        {
            if (Button(column, row, days.ToString("+0;-0")))
            {
                ValidatedTimeHelper.AddedDays += days;
            }
        }
        if (Button(0, 8, "Today"))
        {
            ValidatedTimeHelper.AddedDays = 0;
        }
    }

    private void ShowDevice()
    {
        if (Button(0, 10, $"Simulate Low End: \n {BenchmarkService.IsSimulatingLowEnd}"))
        {
            BenchmarkService.ToggleSimulateLowEnd();
        }
        if (Button(1, 12, "Release Memory"))
        {
            ZARQFlowManager.ReleaseUnusedAssets();
        }
        if (Button(2, 12, $"Expansion World\nDecorations\n{(CullingGroupSorter.SortedCullingGroupsAreDisabled() ? "Off" : "On")}"))
        {
            CullingGroupSorter.ToggleDisableSortedCullingGroups();
        }
        Label(1, 13, $"{DeviceFacts.Model}\nS_Mem: {DeviceFacts.MemoryMegabytes}MB");
        Label(2, 13, $"{ZARQHardwareManager.DeviceType}\nH_Mem: {ZARQHardwareManager.DeviceMemory}MB\nLowEnd:{BenchmarkService.IsLowTierDevice}");
    }

    private void ShowProgress()
    {
        if (Locator.Get<CharacterProgressionService>() is not { } progression)
        {
            return;
        }
        if (Button(6, 7, "Set Current Treats max - 1"))
        {
            progression.SetTreatsOneOffNextPrize();
        }
        if (Button(6, 8, "Unlock Next Item"))
        {
            progression.UnlockNextPrize();
        }
        if (Button(6, 9, "Lock All Items"))
        {
            progression.ResetTreatCounts();
            ReloadGameScene();
        }
        if (Button(6, 10, "Unlock All Items"))
        {
            CharacterProgressionService.UnlockAllItems();
            ReloadGameScene();
        }
        if (Button(6, 11, "Trigger Treat Scene"))
        {
            Close();
            FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.GO_TO_TREAT_REWARD);
        }
    }

    private void ShowPups()
    {
        if (Button(6, 1, "Switch Character"))
        {
            _pup = (_pup + 1) % s_pups.Count;
        }
        if (!Button(6, 2, $"Load : {s_pups[_pup]}") || Locator.Get<CharacterService>() is not { } pups)
        {
            return;
        }
        TouchManager.Existing?.CancelAllTouches();
        IfAlive(pups.CurrentCharacter)?.StopMovement(stopMovementHint: false);
        try
        {
            pups.TrySwapCharacter(new CharacterSwapData { CharacterName = s_pups[_pup], IgnoreLockedStatus = true });
        }
        catch (Exception exception)
        {
            EngineLog.Error($"[DebugMenuButtons] Tried to debug load an invalid character: {exception}");
        }
    }

    private void ShowCalls()
    {
        if (Button(3, 0, "Skip Classic Ftux") && Locator.Get<FtuxService>()?.SkipFtux(eFtuxType.HARBOR_VALE) == true)
        {
            ReloadGameScene();
        }
        if (Button(3, 1, "Skip Dino Ftux") && Locator.Get<FtuxService>()?.SkipFtux(eFtuxType.SAUR_VALE) == true)
        {
            ReloadGameScene();
        }
        if (Button(3, 2, "New NPC Mission") && Locator.Get<NPCMissionService>() is { } residents)
        {
            Close();
            residents.TryGenerateNewMission();
        }
        if (Button(6, 0, "Trigger Hero Mode") && Locator.Get<HeroModeService>() is { } calls)
        {
            Close();
            calls.TriggerCallToAction();
        }
    }

    private void ShowPlaces()
    {
        if (Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        Label(3, 4, $"Here: {areas.CurrentLocation}");
        for (var i = 0; i < areas.AreaBoundsList.Count; i++)
        {
            var place = areas.AreaBoundsList[i].LocationID;
            if (Button(3 + i / PlacesInAColumn, 5 + i % PlacesInAColumn, $"Goto\n{place.ToString().Replace('_', ' ')}"))
            {
                GoTo(place);
            }
        }
    }

    private static void GoTo(Location place)
    {
        Close();
        Locator.Get<SandboxTeleportService>()?.Teleport(new SandboxTeleportData { SourceObject = nameof(DebugMenuButtons), DestinationLocationID = place, CanChangeToNoneCharacter = false });
    }

    private static void Close() => Dashboard.Deactivate();

    private static void ReloadGameScene()
    {
        Close();
        Locator.Get<LoadingScreenService>()?.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, FlowConstants.FlowActions.RELOAD_GAME_SCENE, null);
    }
}
