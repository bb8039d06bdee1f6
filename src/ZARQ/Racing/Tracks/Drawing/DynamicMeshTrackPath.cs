using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>A visible path: it knows the renderer that draws it.</summary>
public class DynamicMeshTrackPath : TrackPath
{
    [Authored]
    private BasePathRenderer _pathRenderer;

    [AliveOrNull]
    public BasePathRenderer PathRenderer
    {
        get => IfAlive(_pathRenderer);
        protected set => _pathRenderer = value;
    }

    /// <summary>Draws the path again. Call this after its shape has changed.</summary>
    public void RefreshMesh() => PathRenderer?.UpdateMesh();

    /// <summary>Sets the renderer, for tracks that are laid while the game runs.</summary>
    public void DrawWith(BasePathRenderer pathRenderer)
    {
        PathRenderer = pathRenderer;
        pathRenderer.SetPath(this);
    }
}
