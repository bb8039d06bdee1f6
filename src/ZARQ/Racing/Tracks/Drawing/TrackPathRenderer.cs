using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks.TrackRendering;

namespace Roded.Gameplay.Tracks.Track;

/// <summary>Draws a path as a flat ribbon, ring by ring. A ring is the row of corners across the path at one place.</summary>
public class TrackPathRenderer : BasePathRenderer
{
    public const float Width = 1.5f;
    public const float HalfWidth = 0.75f;
    public const string MeshName = "TrackMesh";

    /// <summary>Metres of the path that one length of the texture covers.</summary>
    public float BaseVLength = 1;

    private Mesh _mesh;

    /// <summary>The renderer on the same object; the mesh is in its local space.</summary>
    public MeshRenderer Renderer { get; private set; }

    public int CurrentQuadCount { get; private set; } = 10;

    public Mesh Mesh
    {
        get => IfAlive(_mesh);
        protected set => _mesh = value;
    }

    public override void Initialize()
    {
        base.Initialize();
        Renderer = GetComponent<MeshRenderer>();
    }

    public override void UpdateMesh()
    {
        if (Path is not { Length: > 0 } path)
        {
            return;
        }
        CurrentQuadCount = Math.Max(GetQuadCount(TrackDefinition), 1);
        var rings = new Rings();
        // The last ring lies at the very end, or one sees through the gap to the next piece.
        for (var i = 0; i <= CurrentQuadCount; i++)
        {
            var ratio = (float)i / CurrentQuadCount;
            var forward = ToMesh(path.GetLocalForward(ratio));
            var up = ToMesh(path.GetUp(ratio));
            AddVertices(i, ratio, Transform.ToLocal(path.GetPointOnPath(ratio)), forward, Vector3.Cross(up, forward).Normalized, up, rings.Vertices, rings.Triangles, rings.Uvs, rings.Normals);
        }
        if (!Alive(_mesh))
        {
            _mesh = new Mesh();
        }
        _mesh.Name = GetMeshName();
        // Without triangles first, as they would refer to corners that aren't there yet.
        _mesh.Triangles = [[]];
        _mesh.Vertices = [.. rings.Vertices];
        _mesh.Normals = [.. rings.Normals];
        _mesh.Colors = [.. GetVertexColors(rings.Vertices.Count).Select(static color => (Color32)color)];
        _mesh.SetTexCoords(0, [.. rings.Uvs.Select(static uv => new Vector4(uv.X, uv.Y, 0, 0))]);
        _mesh.Triangles = [[.. rings.Triangles]];
        if (Alive(Renderer))
        {
            Renderer.Mesh = _mesh;
        }

        Vector3 ToMesh(Vector3 direction) => Transform.DirectionToLocal(path.Transform.DirectionToWorld(direction)).Normalized;
    }

    /// <summary>The number of gaps between rings at a definition.</summary>
    public int GetQuadCount(float definition) => (int)MathF.Ceiling((Path?.Length ?? 0) * definition / BaseVLength);

    public virtual string GetMeshName() => $"{MeshName}{GetHashCode()}";

    /// <summary>For subclasses that keep meshes of their own.</summary>
    public virtual Mesh CreateMesh(int quadCount) => null;

    /// <inheritdoc cref="CreateMesh"/>
    public virtual void UpdateMesh(Mesh mesh)
    {
    }

    /// <summary>White: the colour comes from the material.</summary>
    public virtual List<Color> GetDefaultVertexColors(int vertexCount, Color defaultColor) => [.. Enumerable.Repeat(Color.White, vertexCount)];

    /// <summary>Adds one ring, and joins it to the ring before.</summary>
    public virtual void AddVertices(int index, float ratio, Vector3 position, Vector3 forward, Vector3 right, Vector3 up,
        List<Vector3> vertices, List<int> triangles, List<Vector2> uvs, List<Vector3> normals)
    {
        vertices.AddRange([position + right * HalfWidth, position - right * HalfWidth]);
        uvs.AddRange([new Vector2(ratio, 1), new Vector2(ratio, 0)]);
        normals.AddRange([up, up]);
        if (index > 0)
        {
            var n = vertices.Count;
            triangles.AddRange([n - 4, n - 3, n - 1, n - 4, n - 1, n - 2]);
        }
    }

    protected virtual List<Color> GetVertexColors(int vertexCount) => GetDefaultVertexColors(vertexCount, Color.White);

    protected override void OnCreated()
    {
        base.OnCreated();
        Initialize();
        UpdateMesh();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(IfAlive(_mesh));
    }

    private sealed class Rings
    {
        public readonly List<Vector3> Vertices = [];
        public readonly List<int> Triangles = [];
        public readonly List<Vector2> Uvs = [];
        public readonly List<Vector3> Normals = [];
    }
}
