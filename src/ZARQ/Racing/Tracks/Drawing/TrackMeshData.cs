/*
 * Holds the settings for one shape pushed along a track: offset, scale, texture mapping and the
 * ring density of each level of detail. UpdateMeshExtrusionRenderer hands them to the renderer
 * together with the path, and UpdateMesh or RegenerateMesh then builds the mesh from them, so the
 * handing over has to come first.
 */
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks.Track;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>How finely a track is drawn.</summary>
public enum TrackDefinition
{
    Low = 0,
    Mid = 1,
    High = 2,
    None = 3,
}

/// <summary>One of the things that are pushed along a track, such as the road, or a rail beside it.</summary>
public class TrackMeshData : SceneComponent
{
    [Authored]
    private MeshExtrusionRenderer _meshExtrusionRenderer;

    /// <summary>
    /// Added to the shape's corners after the mesh scale, then multiplied along with them by the
    /// renderer's GetMeshScale. For a shape 3 wide on the track width of 1.5 that factor is 0.5, so
    /// an offset of 1 moves the mesh by 0.5.
    /// </summary>
    [Authored]
    private Vector3 _trackOffset;

    [Authored]
    private Vector3 _meshScale = Vector3.One;

    /// <summary>Rings a metre.</summary>
    [Authored]
    private float _lowDefinition = 0.1f;

    /// <inheritdoc cref="_lowDefinition"/>
    [Authored]
    private float _middleDefinition = 0.25f;

    /// <inheritdoc cref="_lowDefinition"/>
    [Authored]
    private float _highDefinition = 0.5f;

    public ExtrusionUvMapping MuvMapping = ExtrusionUvMapping.Distance;

    [AliveOrNull]
    public MeshExtrusionRenderer MeshExtrusionRenderer
    {
        get => IfAlive(_meshExtrusionRenderer);
        protected set => _meshExtrusionRenderer = value;
    }

    public Vector3 TrackOffset { get => _trackOffset; protected set => _trackOffset = value; }

    public Vector3 MeshScale { get => _meshScale; protected set => _meshScale = value; }

    public float LowDefinition { get => _lowDefinition; protected set => _lowDefinition = value; }

    public float MiddleDefinition { get => _middleDefinition; protected set => _middleDefinition = value; }

    public float HighDefinition { get => _highDefinition; protected set => _highDefinition = value; }

    /// <summary>The definition in which the mesh was drawn last.</summary>
    public TrackDefinition CurrentDefinition { get; protected set; }

    /// <summary>For tracks that are laid while the game runs.</summary>
    /// <param name="definition">Rings a metre, however finely the track is drawn.</param>
    public void Initialize(MeshExtrusionRenderer renderer, float definition)
    {
        MeshExtrusionRenderer = renderer;
        LowDefinition = MiddleDefinition = HighDefinition = definition;
    }

    public void SetPath(TrackPath path) => MeshExtrusionRenderer?.SetPath(path);

    public virtual void UpdateMeshExtrusionRenderer(TrackDefinition definition = TrackDefinition.Mid)
    {
        if (MeshExtrusionRenderer?.Path is { } path)
        {
            UpdateMeshExtrusionRenderer(path, definition);
        }
    }

    public virtual void UpdateMeshExtrusionRenderer(TrackPath path, TrackDefinition definition = TrackDefinition.Mid)
    {
        if (MeshExtrusionRenderer is not { } renderer)
        {
            return;
        }
        CurrentDefinition = definition;
        renderer.UvMapping = MuvMapping;
        // Finds the outline again even if there is one, as the renderer's UpdateMesh does so only
        // while it has no edges and would keep that of an earlier shape.
        renderer.ProcessSilhouetteShape();
        renderer.SetPath(path);
        renderer.SetTrackDefinition(GetTrackDefinition(definition));
        renderer.SetVertexScale(MeshScale);
        renderer.SetVertexOffset(TrackOffset);
    }

    public virtual void UpdateMesh() => MeshExtrusionRenderer?.UpdateMesh();

    /// <summary>
    /// The definition only goes into the mesh's name here; the density is the one handed over last.
    /// </summary>
    public virtual void RegenerateMesh(TrackDefinition definition)
    {
        if (MeshExtrusionRenderer is not { } renderer)
        {
            return;
        }
        renderer.Initialize();
        renderer.UpdateMesh();
        if (Alive(renderer.Mesh))
        {
            // Comes after UpdateMesh, which overwrites the name when it builds.
            renderer.Mesh.Name += $"_{definition}";
        }
    }

    /// <summary>
    /// Low, None and unknown values share the low density. By default, Mid on a 30 metre path gives
    /// 30 * 0.25 = 7.5, rounded up to 8 gaps and so 9 rings, if BaseVLength is 1.
    /// </summary>
    public float GetTrackDefinition(TrackDefinition definition) => definition switch
    {
        TrackDefinition.Mid => _middleDefinition,
        TrackDefinition.High => _highDefinition,
        _ => _lowDefinition,
    };
}
