using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Worlds;

namespace ZARQ.Debugging;

/// <summary>What developers can change while the game runs.</summary>
public sealed class DebugMenuButtons : DeveloperPage
{
    private const int Columns = 7, Rows = 14;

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
        if (Button(0, 10, $"Simulate Low End: {BenchmarkService.IsSimulatingLowEnd}"))
        {
            BenchmarkService.ToggleSimulateLowEnd();
        }
        if (Button(1, 12, "Release Memory"))
        {
            ZARQFlowManager.ReleaseUnusedAssets();
        }
        if (Button(6, 9, "Lock All Items") && Locator.Get<CharacterProgressionService>() is { } progression)
        {
            progression.ResetTreatCounts();
            ReloadGameScene();
        }
        if (Button(6, 12, "Reset Sandbox") && Locator.Get<SandboxSaveService>() is { } saves)
        {
            saves.ResetWorldState(Location.None, isTriggeredByFtux: false);
            ReloadGameScene();
        }
    }

    private static bool Button(int column, int row, string text)
    {
        float width = (float)Engine.Device.Window.Width / Columns, height = (float)Engine.Device.Window.Height / Rows;
        return Gui.Button(new Rect(column * width, row * height, width, height), text);
    }

    private static void Close() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE);

    private static void ReloadGameScene()
    {
        Close();
        Locator.Get<LoadingScreenService>()?.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, FlowConstants.FlowActions.RELOAD_GAME_SCENE, null);
    }
}
