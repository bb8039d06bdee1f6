using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>The base of all classes that draw something along a path.</summary>
public abstract class BasePathRenderer : SceneComponent
{
    public const float DefaultUnitSize = 1;
    public const float DefaultEditorTrackDefinition = 0.1f;
    public const float DefaultRunTimeTrackDefiniton = 0.5f;
    public const float HdTrackDefinition = 0.1f;
    public const float SdTrackDefinition = 0.05f;

    /// <summary>The number of rings for each metre: bends need more.</summary>
    public float TrackDefinition = DefaultRunTimeTrackDefiniton;

    /// <summary>To the right, up and ahead.</summary>
    public Vector3 VertexOffset;

    public Vector3 VertexScale = Vector3.One;

    [Authored]
    private TrackPath _path;

    [AliveOrNull]
    public TrackPath Path
    {
        get => IfAlive(_path);
        protected set => _path = value;
    }

    public virtual void Initialize()
    {
    }

    public virtual void UpdateMesh()
    {
    }

    public virtual void SetPath(TrackPath path) => Path = path;

    public virtual void SetVertexOffset(Vector3 offset) => VertexOffset = offset;

    public virtual void SetVertexScale(Vector3 scale) => VertexScale = scale;

    public virtual void SetTrackDefinition(float trackDefintion) => TrackDefinition = trackDefintion;
}
