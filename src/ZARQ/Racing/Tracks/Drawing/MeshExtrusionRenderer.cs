using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track;

/// <summary>How a texture lies along a path.</summary>
public enum ExtrusionUvMapping
{
    /// <summary>The picture covers the distance between two rings.</summary>
    Legacy = 0,

    /// <summary>The picture covers a number of metres.</summary>
    Distance = 1,
}

/// <summary>
/// Draws a path by pushing a flat shape along it: a road with its kerbs, a chute, a rail. Of the shape only the outline
/// counts, which is found once.
/// </summary>
public class MeshExtrusionRenderer : TrackPathRenderer
{
    // The squared distance below which two corners count as one.
    private const float SamePlace = 1e-10f;

    /// <summary>One side of the outline, between two corners of the shape.</summary>
    public sealed class Edge(int a, int b)
    {
        public int A { get; private set; } = a;

        public int B { get; private set; } = b;

        public bool IsEven { get; } = a < b;

        /// <summary>The key is the same for both directions of the edge.</summary>
        public string GetKey() => $"{Math.Min(A, B)}-{Math.Max(A, B)}";

        public void FlipEdgePoints() => (A, B) = (B, A);

        public override string ToString() => GetKey();
    }

    /// <summary>Flat: x goes across the path and y up.</summary>
    public Mesh SilhouetteShape;

    public ExtrusionUvMapping MuvMapping;

    [Authored]
    private string _pieceName;

    private List<Edge> _order = [];

    /// <summary>In the order of the outline, once the shape is processed.</summary>
    public Dictionary<string, Edge> Edges { get; private set; } = [];

    public ExtrusionUvMapping UvMapping
    {
        get => MuvMapping;
        set => MuvMapping = value;
    }

    public string PieceName => _pieceName;

    public float LastUvPosition { get; protected set; }

    public float UvIncrement { get; protected set; } = 1;

    public bool IsSilhouetteReversed { get; private set; }

    public bool IsSilhouetteShapeProcessed => Edges.Count > 0;

    protected virtual float UOffset => 0;

    /// <summary>How many of the mesh's corners lie in rings. Others come after them.</summary>
    protected int RingVertexCount { get; set; }

    /// <summary>Whether two edges lie on each other, also in opposite directions or with different corners at the same places.</summary>
    public static bool AreEdgesEqual(Edge edge1, Edge edge2, Vector3[] vertices)
        => (edge1.A == edge2.A && edge1.B == edge2.B) || (edge1.A == edge2.B && edge1.B == edge2.A)
            || (IsSame(vertices[edge1.A], vertices[edge2.A]) && IsSame(vertices[edge1.B], vertices[edge2.B]))
            || (IsSame(vertices[edge1.A], vertices[edge2.B]) && IsSame(vertices[edge1.B], vertices[edge2.A]));

    public virtual void SaveMesh(string definitionName)
    {
    }

    /// <summary>Finds the outline of the shape.</summary>
    public virtual void ProcessSilhouetteShape()
    {
        SetEdges([]);
        if (!Alive(SilhouetteShape) || SilhouetteShape.Triangles[0] is not { Length: > 2 } corners)
        {
            return;
        }
        var places = SilhouetteShape.Vertices;
        IsSilhouetteReversed = Vector3.Cross(places[corners[1]] - places[corners[0]], places[corners[2]] - places[corners[1]]).Z < 0;
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            // An edge of two triangles lies inside the shape and is removed; the others form the outline. All edges run around their
            // triangle, so they share a direction.
            foreach (var edge in new[] { new Edge(corners[i], corners[i + 1]), new Edge(corners[i + 2], corners[i]), new Edge(corners[i + 1], corners[i + 2]) })
            {
                if (!Edges.Remove(edge.GetKey()))
                {
                    Edges.Add(edge.GetKey(), edge);
                }
            }
        }
        RemoveInnerEdges();
        SortEdges();
    }

    public override void UpdateMesh()
    {
        if (Path is not { Length: > 0 } path)
        {
            return;
        }
        if (!IsSilhouetteShapeProcessed)
        {
            ProcessSilhouetteShape();
        }
        UvIncrement = path.Length / BaseVLength / Math.Max(GetQuadCount(TrackDefinition), 1);
        LastUvPosition = 0;
        base.UpdateMesh();
    }

    public override string GetMeshName() => string.IsNullOrEmpty(_pieceName) ? base.GetMeshName() : $"{_pieceName}_{SceneObject.Name}";

    /// <summary>The factor that brings the shape to the width of the path.</summary>
    public virtual float GetMeshScale() => Width / (SilhouetteShape.Bounds.Max.X - SilhouetteShape.Bounds.Min.X);

    /// <summary>
    /// Each corner of the shape comes twice, since two sides of the outline meet in it: so each has a look of its own, and an edge
    /// between them.
    /// </summary>
    public override void AddVertices(int index, float ratio, Vector3 position, Vector3 forward, Vector3 right, Vector3 up,
        List<Vector3> vertices, List<int> triangles, List<Vector2> uvs, List<Vector3> normals)
    {
        if (!Alive(SilhouetteShape))
        {
            return;
        }
        var (count, scale, start, turn) = (SilhouetteShape.Vertices.Length, GetMeshScale(), vertices.Count, Quaternion.Look(forward, up));
        var along = UvMapping == ExtrusionUvMapping.Distance ? LastUvPosition : index % 2;
        for (var i = 0; i < count; i++)
        {
            var place = position + turn * ((Vector3.Scale(GetVertex(ratio, i), VertexScale) + VertexOffset) * scale);
            var uv = GetUv(ratio, i) + new Vector2(UOffset, along);
            // The normal turns with the path; otherwise a loop would be lit from below.
            var normal = turn * (i < SilhouetteShape.Normals.Length ? SilhouetteShape.Normals[i] : Vector3.Up);
            vertices.AddRange([place, place]);
            uvs.AddRange([uv, uv]);
            normals.AddRange([normal, normal]);
        }
        if (index > 0)
        {
            Join(start, count, triangles);
        }
        LastUvPosition += UvIncrement;
        RingVertexCount = vertices.Count;
    }

    /// <summary>The corners of the mesh at one of its ends, by their numbers.</summary>
    public Dictionary<int, Vector3> GetBorderVertices(bool worldSpace = false, bool startBoder = true)
    {
        var border = new Dictionary<int, Vector3>();
        if (!Alive(SilhouetteShape) || !IsSilhouetteShapeProcessed || Mesh is not { } mesh)
        {
            return border;
        }
        var ring = SilhouetteShape.Vertices.Length * 2;
        var first = startBoder ? 0 : Math.Max(RingVertexCount - ring, 0);
        for (var i = first; i < Math.Min(first + ring, RingVertexCount); i++)
        {
            border.Add(i, worldSpace ? Transform.ToWorld(mesh.Vertices[i]) : mesh.Vertices[i]);
        }
        return border;
    }

    public Vector3 GetVertexAverage(IReadOnlyCollection<Vector3> vertices)
    {
        var sum = Vector3.Zero;
        foreach (var vertex in vertices)
        {
            sum += vertex;
        }
        return vertices.Count == 0 ? sum : sum / vertices.Count;
    }

    public Vector3 GetMeshLocalPoint(Vector3 worldPosition) => Transform.ToLocal(worldPosition);

    /// <summary>Told of each side of the outline with the two corners that are its own.</summary>
    protected void ForEachSide(Action<Edge, int, int> tell)
    {
        Span<bool> seen = stackalloc bool[SilhouetteShape.Vertices.Length];
        foreach (var edge in _order)
        {
            var (a, b) = (edge.A * 2 + (seen[edge.A] ? 1 : 0), edge.B * 2 + (seen[edge.B] ? 1 : 0));
            (seen[edge.A], seen[edge.B]) = (true, true);
            tell(edge, a, b);
        }
    }

    protected virtual Vector3 GetVertex(float ratio, int vertexIndex) => SilhouetteShape.Vertices[vertexIndex];

    protected virtual Vector2 GetUv(float ratio, int vertexIndex)
    {
        var uvs = SilhouetteShape.GetTexCoords(0);
        return vertexIndex < uvs.Length ? new Vector2(uvs[vertexIndex].X, uvs[vertexIndex].Y) : Vector2.Zero;
    }

    /// <summary>Brings the edges into the order in which one walks round the shape.</summary>
    protected virtual void SortEdges()
    {
        var (left, vertices) = (Edges.Values.ToList(), SilhouetteShape.Vertices);
        if (left.Count == 0)
        {
            return;
        }
        var sorted = new List<Edge>();
        for (var next = left[0]; next is not null;)
        {
            left.Remove(next);
            sorted.Add(next);
            var end = vertices[next.B];
            next = left.Find(edge => IsSame(vertices[edge.A], end) || IsSame(vertices[edge.B], end));
            if (next is not null && !IsSame(vertices[next.A], end))
            {
                next.FlipEdgePoints();
            }
        }
        if (left.Count > 0)
        {
            // The outline has a hole or consists of several parts, so its edges stay as they are.
            SetEdges([.. Edges.Values]);
            return;
        }
        if (IsSilhouetteReversed)
        {
            sorted.Reverse();
            sorted.ForEach(static edge => edge.FlipEdgePoints());
        }
        SetEdges(sorted);
    }

    /// <summary>Removes edges between triangles that have separate corners at the same places.</summary>
    protected virtual void RemoveInnerEdges() => GetInnerEdges().ForEach(key => Edges.Remove(key));

    protected virtual List<string> GetInnerEdges()
        => [.. Edges.Where(one => Edges.Any(other => other.Key != one.Key && AreEdgesEqual(one.Value, other.Value, SilhouetteShape.Vertices))).Select(static one => one.Key)];

    /// <summary>The corners that lie where another one does, as often as there are others.</summary>
    protected virtual List<int> GetSilhouetteDuplicateVerticesIndexes()
    {
        var places = SilhouetteShape.Vertices;
        return [.. Enumerable.Range(0, places.Length).SelectMany(i => Enumerable.Range(0, places.Length).Where(j => j != i && IsSame(places[i], places[j])).Select(_ => i))];
    }

    protected override void OnCreated()
    {
        ProcessSilhouetteShape();
        base.OnCreated();
    }

    private static bool IsSame(Vector3 one, Vector3 other) => Vector3.DistanceSquared(one, other) < SamePlace;

    private void Join(int start, int count, List<int> triangles)
    {
        var before = start - 2 * count;
        ForEachSide((_, a, b) => triangles.AddRange([before + a, before + b, start + b, start + b, start + a, before + a]));
    }

    private void SetEdges(List<Edge> edges)
    {
        _order = edges;
        Edges = edges.ToDictionary(static edge => edge.GetKey());
    }
}
