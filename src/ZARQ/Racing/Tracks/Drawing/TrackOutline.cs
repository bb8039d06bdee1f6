using System;
using System.Collections.Generic;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track;

/// <summary>A corner of an outline, in metres to the right and up, and the colour of the side that goes from it to the next one.</summary>
[Serializable]
[ContentRow(nameof(X), nameof(Y), nameof(Color), nameof(Stripe))]
public struct OutlinePoint
{
    public float X;
    public float Y;
    public Color Color;

    /// <summary>The second colour of a striped side; without it the side has one colour.</summary>
    public Color Stripe;

    internal readonly Vector2 Place => new(X, Y);
}

/// <summary>The cross-section of a road: the corners of its outline in order.</summary>
public sealed class TrackOutline : DataAsset
{
    [Authored]
    private List<OutlinePoint> Points = [];

    /// <summary>The length of one stripe, in metres.</summary>
    [Authored]
    public float StripeLength = 2;

    private Mesh _shape;

    public IReadOnlyList<OutlinePoint> Corners => Points;

    /// <summary>The outline filled, for <see cref="MeshExtrusionRenderer"/>. Its corners have the numbers of the points.</summary>
    public Mesh Shape
    {
        get
        {
            if (!Alive(_shape))
            {
                _shape = new Mesh { Name = AssetName, Vertices = Points.ConvertAll(static point => new Vector3(point.X, point.Y, 0)).ToArray(), Triangles = [[.. Fill()]] };
            }
            return _shape;
        }
    }

    // Cuts off one corner after the other, as long as nothing of the rest lies in it.
    private List<int> Fill()
    {
        var (left, triangles, area) = (new List<int>(), new List<int>(), 0f);
        for (var i = 0; i < Points.Count; i++)
        {
            left.Add(i);
            area += Cross(default, Points[i].Place, Points[(i + 1) % Points.Count].Place);
        }
        for (var (at, tries) = (0, 0); left.Count > 2 && tries < left.Count; at++, tries++)
        {
            var (a, b, c) = (left[at % left.Count], left[(at + 1) % left.Count], left[(at + 2) % left.Count]);
            if (Cross(Points[a].Place, Points[b].Place, Points[c].Place) * area > 0 && !left.Exists(other => other != a && other != b && other != c && IsWithin(other, a, b, c)))
            {
                triangles.AddRange([a, b, c]);
                left.Remove(b);
                tries = -1;
            }
        }
        return triangles;
    }

    private bool IsWithin(int other, int a, int b, int c)
    {
        var (place, first) = (Points[other].Place, Cross(Points[a].Place, Points[b].Place, Points[other].Place));
        return first * Cross(Points[b].Place, Points[c].Place, place) > 0 && first * Cross(Points[c].Place, Points[a].Place, place) > 0;
    }

    private static float Cross(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
