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

    // In metres: from so far up or down one comes from neither road onto the other.
    private const float SameHeight = 0.35f;

    // In metres: how wide one is, and how far below the road it lies where there is none.
    private const float Kerb = 0.25f;
    private const float Sunk = 0.04f;

    [Authored]
    private TrackOutline _outline;

    private readonly List<Color> _colors = [];
    private Vector3[] _sideNormals = [];
    private (Vector3 Position, Vector3 Forward, Vector3 Up) _start;

    /// <summary>Runs beside it, apart and together again. Where one can drive from one to the other, there is no kerb between them.</summary>
    public TrackPath Twin { get; set; }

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
            AddRing(index, stripe);
        }
        if (index == 0)
        {
            _start = (position, forward, up);
        }
        if (isLast)
        {
            RingVertexCount = vertices.Count;
            AddLid(_start.Position, _start.Forward, _start.Up, vertices, triangles, normals, isFirst: true);
            AddLid(position, forward, up, vertices, triangles, normals, isFirst: false);
        }
        // The vertices have the colours. Without a texture's coordinates the mesh can be simplified for large distances.
        uvs.Clear();

        void AddRing(int index, bool isOther)
        {
            var start = vertices.Count;
            base.AddVertices(index, ratio, position, forward, right, up, vertices, triangles, uvs, normals);
            if (Alive(Twin))
            {
                LowerKerbs(vertices, start, position, up);
            }
            var turn = Quaternion.Look(forward, up);
            for (var i = 0; i < _sideNormals.Length; i++)
            {
                normals[start + i] = turn * _sideNormals[i];
                _colors.Add(default);
            }
            ForEachSide((edge, a, b) => _colors[start + a] = _colors[start + b] = ColorOf(edge, isOther));
        }
    }

    private void LowerKerbs(List<Vector3> vertices, int start, Vector3 position, Vector3 up)
    {
        var ratio = Twin.GetNearestPoint(Transform.ToWorld(position));
        var (middle, across) = (Twin.GetPointOnPath(ratio), Twin.Transform.DirectionToWorld(Twin.GetRight(ratio)));
        var half = -SilhouetteShape.Bounds.Min.X;
        for (var i = start; i < vertices.Count; i++)
        {
            var height = SilhouetteShape.Vertices[(i - start) / 2].Y;
            var from = Transform.ToWorld(vertices[i] - up * height) - middle;
            if (height > 0 && MathF.Abs(from.Y) < SameHeight && MathF.Abs(Vector3.Dot(from, across)) < half - Kerb)
            {
                vertices[i] -= up * (height + Sunk);
            }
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

    // One normal for each of the two copies that a corner has.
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

    private void AddLid(Vector3 position, Vector3 forward, Vector3 up, List<Vector3> vertices, List<int> triangles, List<Vector3> normals, bool isFirst)
    {
        var (start, turn, corners) = (vertices.Count, Quaternion.Look(forward, up), SilhouetteShape.Triangles[0]);
        for (var i = 0; i < SilhouetteShape.Vertices.Length; i++)
        {
            vertices.Add(position + turn * SilhouetteShape.Vertices[i]);
            normals.Add(isFirst ? -forward : forward);
            _colors.Add(_outline.Corners[0].Color);
        }
        for (var i = 0; i < corners.Length; i += 3)
        {
            triangles.AddRange(isFirst != IsSilhouetteReversed ? [start + corners[i], start + corners[i + 2], start + corners[i + 1]] : [start + corners[i], start + corners[i + 1], start + corners[i + 2]]);
        }
    }
}
