using System;
using Engine.Assets;
using Roded.Debugging;
using Roded.Flow;
using Roded.UI;
using BuildInfo = Roded.QXV.Debugging.BuildInfo;

namespace ZARQ.Flow;

/// <summary>The game's side of the screen flow.</summary>
public static class ZARQFlowManager
{
    public static void Initialize() => FlowManager.Existing?.RedirectAction += OnRedirectAction;

    public static void Dispose() => FlowManager.Existing?.RedirectAction -= OnRedirectAction;

    /// <summary>Asks whether to leave the game.</summary>
    public static void ExitToHomeScreen(Action closed = null)
    {
        var question = new AppQuitConfirmationDialog();
        question.Closed += closed;
        FlowManager.Instance.AppQuitConfirmationDialog = question;
        question.Show();
    }

    /// <summary>Every action goes where its description says.</summary>
    public static string OnRedirectAction(ActionNode actionNode) => actionNode.View;

    /// <summary>Gives memory back; players' builds leave that to the engine.</summary>
    public static void ReleaseUnusedAssets()
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            Devorni.Log("------- Release Unused Assets -------");
            Resources.ReleaseUnused();
        }
    }
}
