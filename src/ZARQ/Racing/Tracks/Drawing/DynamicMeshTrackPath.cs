using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>A path that is seen: it owns what draws it.</summary>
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

    /// <summary>After the path has changed.</summary>
    public void RefreshMesh() => PathRenderer?.UpdateMesh();

    /// <summary>For tracks that are laid while the game runs.</summary>
    public void DrawWith(BasePathRenderer pathRenderer)
    {
        PathRenderer = pathRenderer;
        pathRenderer.SetPath(this);
    }
}
