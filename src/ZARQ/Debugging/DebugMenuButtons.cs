using System;
using System.Collections.Generic;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Culling;
using ZARQ.Flow;
using ZARQ.Hardware;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Debugging;

/// <summary>What developers can change while the game runs.</summary>
public sealed class DebugMenuButtons : DeveloperPage
{
    private const int Columns = 7, Rows = 14;

    private static readonly List<CharacterName> s_pups = [.. GameConstants.Characters[GameConstants.AvailableCharactersKey], .. GameConstants.Characters[GameConstants.ComingSoonCharactersKey]];

    private int _pup;

    protected override void OnGui()
    {
        if (FlowManager.Existing?.CurrentView is not { State: ViewStateId.Opened })
        {
            return;
        }
        if (Button(0, 13, "Close"))
        {
            Close();
        }
        ShowDate();
        ShowDevice();
        ShowProgress();
        ShowPups();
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
    private static void ShowDate()
    {
        Gui.Label(Place(0, 5), ValidatedTimeHelper.CurrentTime.ToShortDateString());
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

    private static void ShowDevice()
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
        Gui.Label(Place(1, 13), $"{DeviceFacts.Model}\nS_Mem: {DeviceFacts.MemoryMegabytes}MB");
        Gui.Label(Place(2, 13), $"{ZARQHardwareManager.DeviceType}\nH_Mem: {ZARQHardwareManager.DeviceMemory}MB\nLowEnd:{BenchmarkService.IsLowTierDevice}");
    }

    private static void ShowProgress()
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

    private static bool Button(int column, int row, string text) => Gui.Button(Place(column, row), text);

    private static Rect Place(int column, int row)
    {
        float width = (float)Window.Width / Columns, height = (float)Window.Height / Rows;
        return new Rect(column * width, row * height, width, height);
    }

    private static void Close() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE);

    private static void ReloadGameScene()
    {
        Close();
        Locator.Get<LoadingScreenService>()?.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, FlowConstants.FlowActions.RELOAD_GAME_SCENE, null);
    }
}
