using System;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The colours of a landscape from above, as the shader of the ground takes them.</summary>
/// <param name="Paint">What covers the grass; its alpha tells how far the edge is.</param>
/// <param name="Kinds">Where there are stones (red) and sand (green).</param>
/// <param name="Meadow">The grass, which changes slowly from place to place.</param>
internal sealed record LandPainting(Texture Paint, Texture Kinds, Texture Meadow)
{
    public void PutOn(Material ground)
    {
        ground.SetTexture("_Paint", Paint);
        ground.SetTexture("_Kinds", Kinds);
        ground.SetTexture("_Meadow", Meadow);
        ground.SetTexture("_Slabs", GroundPatterns.Slabs);
        ground.SetTexture("_Specks", GroundPatterns.Specks);
    }
}

/// <summary>Paints a landscape. Works on any thread.</summary>
internal static class LandPainter
{
    public static LandPainting Make(Landscape land)
    {
        // Two for the whole ground, and the patterns, which all landscapes share.
        var (paint, kinds) = (New(land, land.PaintDetail, "Paint"), New(land, land.PaintDetail, "Kinds"));
        ForEachPixel(paint, land, land.PaintDetail, (i, at) =>
        {
            var point = land.PaintAt(at);
            paint.Pixels[i] = point.Color.WithAlpha(point.Covered);
            kinds.Pixels[i] = new Color(point.Stones, point.Sand, 0);
        });
        var meadow = New(land, 1, "Meadow");
        ForEachPixel(meadow, land, 1, (i, at) => meadow.Pixels[i] = land.GrassAt(at));
        _ = (GroundPatterns.Slabs, GroundPatterns.Specks);
        return new LandPainting(paint, kinds, meadow);
    }

    private static Texture New(Landscape land, float detail, string name) => new((int)(land.Size.X * detail), (int)(land.Size.Y * detail), name) { Wrap = TextureWrap.Clamp };

    private static void ForEachPixel(Texture texture, Landscape land, float detail, Action<int, Vector2> paint)
    {
        Parallel.For(0, texture.Height, y =>
        {
            for (var x = 0; x < texture.Width; x++)
            {
                paint(y * texture.Width + x, new Vector2(x + 0.5f, y + 0.5f) / detail + land.Corner);
            }
        });
        texture.MarkChanged();
    }
}
