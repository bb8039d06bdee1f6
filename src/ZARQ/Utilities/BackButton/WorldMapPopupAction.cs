using ZARQ.WorldMap;

namespace ZARQ.Utilities;

/// <summary>Closes the map, or asks whether to stop playing while there is nothing beneath it.</summary>
public sealed class WorldMapPopupAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is WorldMapView;

    public override void TriggerAction()
    {
        var map = (WorldMapView)CurrentView;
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
