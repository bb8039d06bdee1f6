using System;
using System.Collections.Generic;
using System.Runtime.Intrinsics;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// A small depth picture of the large things. Everything that is certainly hidden behind them isn't drawn. This is worth
/// the work on computers without a graphics card, where each triangle takes time.
/// </summary>
internal sealed class Cover
{
    private const int Width = 320;
    private const int Height = 180;

    // In pixels from corner to corner of the box around it; smaller things hide too little.
    private const float SmallestCover = 150;

    // In the simplified shape that is used here.
    private const int MostTriangles = 600;

    /// <summary>Things that are nearer to the camera neither hide others nor are hidden.</summary>
    private const float Near = 0.2f;

    // A box that covers more cells than this, each way, is looked up on a smaller picture.
    private const int MostCells = 8;

    private static readonly Vector256<float> s_middles = Vector256.Create(0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f);

    // One over the distance, 0 where nothing stands. Each picture has half the width and height of the one before, and in each cell the furthest of four.
    private readonly List<(float[] Nearness, int Width, int Height)> _pictures = [];
    private Projection _projection;

    public Cover()
    {
        for (var (width, height) = (Width, Height); width > 1; (width, height) = ((width + 1) / 2, (height + 1) / 2))
        {
            _pictures.Add((new float[width * height], width, height));
        }
    }

    /// <summary>Draws the large things among the solid ones.</summary>
    public void Draw(ReadOnlySpan<DrawItem> solid, in Projection projection)
    {
        _projection = projection;
        Array.Clear(_pictures[0].Nearness);
        foreach (ref readonly var item in solid)
        {
            if (item is { IsStill: true, HasBones: false, Distance: > 0, Material.Shader.ThrowsWholeShadow: true } && item.Renderer.IsSolid(item.Material))
            {
                Draw(item);
            }
        }
        for (var i = 1; i < _pictures.Count; i++)
        {
            Halve(_pictures[i - 1], _pictures[i]);
        }
    }

    /// <summary>Whether a box is completely hidden.</summary>
    public bool Hides(in Bounds box)
    {
        Vector4 middle = _projection.Apply(new Vector4(box.Center, 1)), x = _projection.X * box.Extents.X, y = _projection.Y * box.Extents.Y, z = _projection.Z * box.Extents.Z;
        var nearest = middle.W - MathF.Abs(x.W) - MathF.Abs(y.W) - MathF.Abs(z.W);
        if (nearest < Near)
        {
            return false;
        }
        var (left, right, bottom, top) = (float.MaxValue, float.MinValue, float.MaxValue, float.MinValue);
        for (var corner = 0; corner < 8; corner++)
        {
            var place = middle + ((corner & 1) == 0 ? x : x * -1) + ((corner & 2) == 0 ? y : y * -1) + ((corner & 4) == 0 ? z : z * -1);
            var (across, up) = (place.X / place.W, place.Y / place.W);
            (left, right, bottom, top) = (MathF.Min(left, across), MathF.Max(right, across), MathF.Min(bottom, up), MathF.Max(top, up));
        }
        // Another cell on each side, as the covering shapes are drawn only roughly.
        var (firstX, lastX) = (ToCell(left, Width, -1), ToCell(right, Width, 1));
        var (firstY, lastY) = (ToCell(bottom, Height, -1), ToCell(top, Height, 1));
        var level = 0;
        while (level < _pictures.Count - 1 && Math.Max((lastX >> level) - (firstX >> level), (lastY >> level) - (firstY >> level)) >= MostCells)
        {
            level++;
        }
        var (picture, nearness) = (_pictures[level], 1 / nearest);
        for (var row = firstY >> level; row <= lastY >> level; row++)
        {
            for (var column = firstX >> level; column <= lastX >> level; column++)
            {
                if (picture.Nearness[row * picture.Width + column] <= nearness)
                {
                    return false;
                }
            }
        }
        return true;
    }

    private static int ToCell(float place, int count, int more) => (int)Math.Clamp(MathF.Floor((place + 1) * 0.5f * count) + more, 0, count - 1);

    private void Draw(in DrawItem item)
    {
        var bounds = item.Renderer.Bounds;
        if (bounds.Size.Length * Picture.SharpnessAt(bounds) < SmallestCover)
        {
            return;
        }
        var (detail, error) = item.Mesh.Detail.ChooseForCover(bounds);
        var corners = item.Mesh.Detail.GetTriangles(detail, item.Part);
        if (corners.Length > MostTriangles * 3)
        {
            return;
        }
        var (place, vertices) = (_projection.After(item.Renderer.Transform.World), item.Mesh.Vertices);
        Vector128<float> x = ToCells(place.X), y = ToCells(place.Y), z = ToCells(place.Z), w = ToCells(place.W);
        // The corners run clockwise seen from outside.
        var (second, third) = item.IsMirrored ? (1, 2) : (2, 1);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            Vector3 one = vertices[corners[i]], two = vertices[corners[i + second]], three = vertices[corners[i + third]];
            Vector128<float> a = x * one.X + y * one.Y + z * one.Z + w, b = x * two.X + y * two.Y + z * two.Z + w, c = x * three.X + y * three.Y + z * three.Z + w;
            var away = Vector128.Create(a[3], b[3], c[3], 1);
            if (Vector128.GreaterThanAll(away, Vector128.Create(Near)))
            {
                var nearness = Vector128<float>.One / away;
                Fill(a * nearness[0], b * nearness[1], c * nearness[2], Vector128<float>.One / (away + Vector128.Create(error)));
            }
        }
    }

    // Once divided by the distance, a place is counted in cells from the bottom left.
    private static Vector128<float> ToCells(Vector4 column)
        => Vector128.Create((column.X + column.W) * 0.5f * Width, (column.Y + column.W) * 0.5f * Height, column.Z, column.W);

    // The corners run counter-clockwise. Depth is linear in the picture, so its slopes are enough.
    private void Fill(Vector128<float> one, Vector128<float> two, Vector128<float> three, Vector128<float> near)
    {
        Vector128<float> low = Vector128.Min(one, Vector128.Min(two, three)), high = Vector128.Max(one, Vector128.Max(two, three)), ab = two - one, ac = three - one;
        var area = ab[0] * ac[1] - ac[0] * ab[1];
        // A cell counts as covered if its middle is.
        var (left, right) = (Math.Max((int)(low[0] + 0.5f), 0), Math.Min((int)(high[0] - 0.5f), Width - 1));
        var (bottom, top) = (Math.Max((int)(low[1] + 0.5f), 0), Math.Min((int)(high[1] - 0.5f), Height - 1));
        if (area <= 0 || left > right || bottom > top)
        {
            return;
        }
        // The picture's width is a whole number of eights.
        left &= ~7;
        float slopeX = ((near[1] - near[0]) * ac[1] - (near[2] - near[0]) * ab[1]) / area, slopeY = ((near[2] - near[0]) * ab[0] - (near[1] - near[0]) * ac[0]) / area;
        var bc = three - two;
        var column = s_middles + Vector256.Create((float)left);
        var y = bottom + 0.5f;
        var first = new Sides(
            Vector256.Create(ab[0] * (y - one[1]) + ab[1] * one[0]) - column * ab[1],
            Vector256.Create(bc[0] * (y - two[1]) + bc[1] * two[0]) - column * bc[1],
            Vector256.Create(-ac[0] * (y - three[1]) - ac[1] * three[0]) + column * ac[1],
            Vector256.Create(near[0] + (y - one[1]) * slopeY - one[0] * slopeX) + column * slopeX);
        var up = new Sides(Vector256.Create(ab[0]), Vector256.Create(bc[0]), Vector256.Create(-ac[0]), Vector256.Create(slopeY));
        var on = new Sides(Vector256.Create(ab[1] * -8), Vector256.Create(bc[1] * -8), Vector256.Create(ac[1] * 8), Vector256.Create(slopeX * 8));
        ref var cells = ref _pictures[0].Nearness[0];
        for (var row = bottom; row <= top; row++)
        {
            var here = first;
            for (var at = (nuint)(row * Width + left); at <= (nuint)(row * Width + right); at += 8)
            {
                var inside = Vector256.GreaterThanOrEqual(Vector256.Min(here.One, Vector256.Min(here.Two, here.Three)), Vector256<float>.Zero);
                Vector256.Max(Vector256.LoadUnsafe(ref cells, at), Vector256.BitwiseAnd(inside, here.Near)).StoreUnsafe(ref cells, at);
                here += on;
            }
            first += up;
        }
    }

    private static void Halve((float[] Nearness, int Width, int Height) from, (float[] Nearness, int Width, int Height) to)
    {
        for (var y = 0; y < to.Height; y++)
        {
            var (row, next) = (y * 2 * from.Width, Math.Min(y * 2 + 1, from.Height - 1) * from.Width);
            for (var x = 0; x < to.Width; x++)
            {
                var (left, right) = (x * 2, Math.Min(x * 2 + 1, from.Width - 1));
                to.Nearness[y * to.Width + x] = MathF.Min(MathF.Min(from.Nearness[row + left], from.Nearness[row + right]), MathF.Min(from.Nearness[next + left], from.Nearness[next + right]));
            }
        }
    }

    // How far eight cells are to the left of each side of a triangle, and how near it is there.
    private readonly record struct Sides(Vector256<float> One, Vector256<float> Two, Vector256<float> Three, Vector256<float> Near)
    {
        public static Sides operator +(in Sides a, in Sides b) => new(a.One + b.One, a.Two + b.Two, a.Three + b.Three, a.Near + b.Near);
    }
}
