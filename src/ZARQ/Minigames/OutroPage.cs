using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;

namespace ZARQ.Minigames;

/// <summary>Takes developers from a game straight to its triumph, again and again.</summary>
public sealed class OutroPage : DeveloperPage
{
    protected override void OnGui()
    {
        if (FlowManager.Existing?.CurrentView is MinigameView { IsGameplayState: true } view && Gui.Button(new Rect(0, 120, 100, 50), "Debug Outro"))
        {
            view.GetComponentInChildren<MinigameOutroState>()?.DebugPlayOutro();
        }
    }
}
