using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>Cuts off everything below it that lies outside its rectangle, for the eye and for fingers.</summary>
public class Mask : CanvasComponent
{
    private const int CornerPieces = 6;

    private float _radius;

    /// <summary>How round its corners are.</summary>
    [Authored]
    public float Radius
    {
        get => _radius;
        set
        {
            if (Change(ref _radius, value))
            {
                MarkChanged();
            }
        }
    }

    /// <summary>Whether a place in its own space shows.</summary>
    public bool Contains(Vector2 place)
    {
        var rect = RectTransform.Rect;
        var radius = RadiusIn(rect);
        var way = Vector2.Max(new Vector2(MathF.Abs(place.X - rect.Center.X), MathF.Abs(place.Y - rect.Center.Y)) - rect.Size / 2 + Vector2.One * radius, Vector2.Zero);
        return rect.Contains(place) && (radius <= 0 || way.Length <= radius);
    }

    /// <summary>The corners of the mask, clockwise, in another space.</summary>
    internal void GetEdge(in Matrix place, List<Vector2> into)
    {
        into.Clear();
        var rect = RectTransform.Rect;
        var radius = RadiusIn(rect);
        for (var corner = 0; corner < 4; corner++)
        {
            // Bottom left, top left, top right, bottom right.
            var at = new Vector2(corner < 2 ? rect.X + radius : rect.Max.X - radius, corner is 0 or 3 ? rect.Y + radius : rect.Max.Y - radius);
            for (var i = 0; i <= (radius > 0 ? CornerPieces : 0); i++)
            {
                var (sin, cos) = MathF.SinCos((-0.5f - corner * 0.5f - i * 0.5f / CornerPieces) * MathF.PI);
                into.Add(place.Point(at + new Vector2(cos, sin) * radius));
            }
        }
        // Seen from behind or mirrored it would run the other way.
        if (place.Right.X * place.Up.Y < place.Right.Y * place.Up.X)
        {
            into.Reverse();
        }
    }

    private float RadiusIn(Rect rect) => Math.Clamp(_radius, 0, MathF.Min(rect.Width, rect.Height) / 2);
}

/// <summary>Cuts triangles along the edge of a mask.</summary>
internal sealed class MaskCutter
{
    private List<FlatVertex> _corners = [];
    private List<FlatVertex> _cut = [];

    /// <summary>Adds the part of a triangle inside an edge whose corners run clockwise.</summary>
    public void Cut(in FlatVertex a, in FlatVertex b, in FlatVertex c, List<List<Vector2>> edges, FlatBatch into)
    {
        _corners.Clear();
        _corners.Add(a);
        _corners.Add(b);
        _corners.Add(c);
        foreach (var edge in edges)
        {
            for (var i = 0; i < edge.Count && _corners.Count > 0; i++)
            {
                CutAlong(edge[i], edge[(i + 1) % edge.Count]);
            }
        }
        var first = into.Vertices.Count;
        into.Vertices.AddRange(_corners);
        for (var i = 2; i < _corners.Count; i++)
        {
            into.Indices.Add(first);
            into.Indices.Add(first + i - 1);
            into.Indices.Add(first + i);
        }
    }

    private void CutAlong(Vector2 from, Vector2 to)
    {
        _cut.Clear();
        var way = to - from;
        // How far right of the line a corner lies: the inside of a clockwise edge.
        float Inside(in FlatVertex corner) => (corner.Position.X - from.X) * way.Y - (corner.Position.Y - from.Y) * way.X;
        for (var i = 0; i < _corners.Count; i++)
        {
            FlatVertex corner = _corners[i], next = _corners[(i + 1) % _corners.Count];
            float here = Inside(corner), there = Inside(next);
            if (here >= 0)
            {
                _cut.Add(corner);
            }
            if (here >= 0 != there >= 0)
            {
                _cut.Add(Between(corner, next, here / (here - there)));
            }
        }
        (_corners, _cut) = (_cut, _corners);
    }

    private static FlatVertex Between(in FlatVertex a, in FlatVertex b, float ratio) => new()
    {
        Position = Vector3.LerpUnclamped(a.Position, b.Position, ratio),
        TexCoord = Vector2.LerpUnclamped(a.TexCoord, b.TexCoord, ratio),
        Extra = Vector2.LerpUnclamped(a.Extra, b.Extra, ratio),
        Color = Color.Lerp(a.Color, b.Color, ratio),
    };
}
