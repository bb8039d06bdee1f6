using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track;

/// <summary>Draws a path with an outline from content, in its own size and colours, and closes it at both ends.</summary>
public sealed class OutlineRenderer : MeshExtrusionRenderer
{
    // Sides that meet more softly than this look round.
    private const float SoftestEdge = 50;

    [Authored]
    private TrackOutline _outline;

    private readonly List<Color> _colors = [];
    private Vector3[] _sideNormals = [];
    private (Vector3 Position, Vector3 Forward, Vector3 Up) _start;

    public void SetOutline(TrackOutline outline) => (_outline, SilhouetteShape) = (outline, outline.Shape);

    public override float GetMeshScale() => 1;

    public override void ProcessSilhouetteShape()
    {
        SilhouetteShape = IfAlive(_outline)?.Shape;
        base.ProcessSilhouetteShape();
        if (Alive(SilhouetteShape))
        {
            FindNormals();
        }
    }

    public override void UpdateMesh()
    {
        _colors.Clear();
        base.UpdateMesh();
    }

    public override void AddVertices(int index, float ratio, Vector3 position, Vector3 forward, Vector3 right, Vector3 up,
        List<Vector3> vertices, List<int> triangles, List<Vector2> uvs, List<Vector3> normals)
    {
        var step = Path.Length / CurrentQuadCount;
        var (stripe, before) = (StripeAt((index + 0.5f) * step), StripeAt((index - 0.5f) * step));
        var isLast = index == CurrentQuadCount;
        AddRing(index, index == 0 || isLast ? (isLast ? before : stripe) : before);
        // Where the colour changes lie two rings, one of each, so that it changes at once.
        if (index > 0 && !isLast && stripe != before)
        {
            LastUvPosition -= UvIncrement;
            AddRing(index, stripe);
        }
        if (index == 0)
        {
            _start = (position, forward, up);
        }
        if (isLast)
        {
            RingVertexCount = vertices.Count;
            AddLid(_start.Position, _start.Forward, _start.Up, vertices, triangles, uvs, normals, isFirst: true);
            AddLid(position, forward, up, vertices, triangles, uvs, normals, isFirst: false);
        }

        void AddRing(int index, bool isOther)
        {
            var start = vertices.Count;
            base.AddVertices(index, ratio, position, forward, right, up, vertices, triangles, uvs, normals);
            var turn = Quaternion.Look(forward, up);
            for (var i = 0; i < _sideNormals.Length; i++)
            {
                normals[start + i] = turn * _sideNormals[i];
                _colors.Add(default);
            }
            ForEachSide((edge, a, b) => _colors[start + a] = _colors[start + b] = ColorOf(edge, isOther));
        }
    }

    protected override List<Color> GetVertexColors(int vertexCount) => _colors;

    private bool StripeAt(float distance) => _outline.StripeLength > 0 && (int)(MathF.Max(distance, 0) / _outline.StripeLength) % 2 == 1;

    private Color ColorOf(Edge edge, bool isOther)
    {
        var corners = _outline.Corners;
        var corner = corners[(edge.A + 1) % corners.Count == edge.B ? edge.A : edge.B];
        return isOther && corner.Stripe.A > 0 ? corner.Stripe : corner.Color;
    }

    // One for each of the two copies that a corner has.
    private void FindNormals()
    {
        _sideNormals = new Vector3[SilhouetteShape.Vertices.Length * 2];
        ForEachSide((edge, a, b) => _sideNormals[a] = _sideNormals[b] = NormalOf(edge));
        for (var i = 0; i < _sideNormals.Length; i += 2)
        {
            if (Vector3.Angle(_sideNormals[i], _sideNormals[i + 1]) < SoftestEdge)
            {
                _sideNormals[i] = _sideNormals[i + 1] = (_sideNormals[i] + _sideNormals[i + 1]).Normalized;
            }
        }
    }

    private Vector3 NormalOf(Edge edge)
    {
        var way = SilhouetteShape.Vertices[edge.B] - SilhouetteShape.Vertices[edge.A];
        return new Vector3(way.Y, -way.X, 0).Normalized;
    }

    private void AddLid(Vector3 position, Vector3 forward, Vector3 up, List<Vector3> vertices, List<int> triangles, List<Vector2> uvs, List<Vector3> normals, bool isFirst)
    {
        var (start, turn, corners) = (vertices.Count, Quaternion.Look(forward, up), SilhouetteShape.Triangles[0]);
        for (var i = 0; i < SilhouetteShape.Vertices.Length; i++)
        {
            vertices.Add(position + turn * SilhouetteShape.Vertices[i]);
            uvs.Add(default);
            normals.Add(isFirst ? -forward : forward);
            _colors.Add(_outline.Corners[0].Color);
        }
        for (var i = 0; i < corners.Length; i += 3)
        {
            triangles.AddRange(isFirst != IsSilhouetteReversed ? [start + corners[i], start + corners[i + 2], start + corners[i + 1]] : [start + corners[i], start + corners[i + 1], start + corners[i + 2]]);
        }
    }
}
