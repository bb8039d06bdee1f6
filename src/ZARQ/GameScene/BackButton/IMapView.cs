namespace ZARQ.GameScene;

/// <summary>The map, as the back key sees it.</summary>
public interface IMapView
{
    /// <summary>There is something beneath it.</summary>
    bool CloseButtonShown { get; }

    void OnWorldMapCloseButtonFired();
}
