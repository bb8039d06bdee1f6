using ZARQ.GameScene;

namespace ZARQ.Utilities;

/// <summary>Closes the map, or asks whether to stop playing while there is nothing beneath it.</summary>
public sealed class WorldMapPopupAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is IMapView;

    public override void TriggerAction()
    {
        var map = (IMapView)CurrentView;
        if (map.CloseButtonShown)
        {
            map.OnWorldMapCloseButtonFired();
        }
        else
        {
            ShowExitPrompt();
        }
    }
}
