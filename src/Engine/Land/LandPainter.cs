using System;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The colours of a landscape from above, for the shader of the ground.</summary>
/// <param name="Paint">The colour of covered ground; alpha is the distance to its edge.</param>
/// <param name="Kinds">The share of stones (red) and sand (green).</param>
/// <param name="Meadow">The colour of the grass, which changes slowly.</param>
internal sealed record LandPainting(Texture Paint, Texture Kinds, Texture Meadow)
{
    // All landscapes share them. They are made with the painting, in the background, as who puts it on has no time for them.
    private readonly (Texture Slabs, Texture Specks, Texture Lawn, Texture Tones) _patterns = (GroundPatterns.Slabs, GroundPatterns.Specks, GroundPatterns.Lawn, GroundPatterns.Tones);

    public void PutOn(Material ground)
    {
        ground.SetTexture("_Paint", Paint);
        ground.SetTexture("_Kinds", Kinds);
        ground.SetTexture("_Meadow", Meadow);
        ground.SetTexture("_Slabs", _patterns.Slabs);
        ground.SetTexture("_Specks", _patterns.Specks);
        ground.SetTexture("_Lawn", _patterns.Lawn);
        ground.SetTexture("_Tones", _patterns.Tones);
    }
}

/// <summary>Paints a landscape. Works on any thread.</summary>
internal static class LandPainter
{
    // In pixels. For each tile the features that paint there are searched once.
    private const int Tile = 32;

    public static LandPainting Make(Landscape land)
    {
        var (paint, kinds) = (New(land, land.PaintDetail, "Paint"), New(land, land.PaintDetail, "Kinds"));
        ForEachTile(paint, (left, low, right, high) =>
        {
            var painters = land.FindPainters(PlaceOf(land, land.PaintDetail, (left + right - 1) * 0.5f, (low + high - 1) * 0.5f), Tile / land.PaintDetail);
            for (var y = low; y < high; y++)
            {
                for (var x = left; x < right; x++)
                {
                    var point = land.PaintAt(PlaceOf(land, land.PaintDetail, x, y), painters);
                    paint.Pixels[y * paint.Width + x] = point.Color.WithAlpha(point.Covered);
                    kinds.Pixels[y * paint.Width + x] = new Color(point.Stones, point.Sand, 0);
                }
            }
        });
        var meadow = New(land, 1, "Meadow");
        ForEachTile(meadow, (left, low, right, high) =>
        {
            for (var y = low; y < high; y++)
            {
                for (var x = left; x < right; x++)
                {
                    meadow.Pixels[y * meadow.Width + x] = land.GrassAt(PlaceOf(land, 1, x, y));
                }
            }
        });
        return new LandPainting(paint, kinds, meadow);
    }

    private static Texture New(Landscape land, float detail, string name) => Texture.NewUnpainted((int)(land.Size.X * detail), (int)(land.Size.Y * detail), name);

    private static Vector2 PlaceOf(Landscape land, float detail, float x, float y) => new Vector2(x + 0.5f, y + 0.5f) / detail + land.Corner;

    private static void ForEachTile(Texture texture, Action<int, int, int, int> paint)
    {
        var columns = (texture.Width + Tile - 1) / Tile;
        Parallel.For(0, columns * ((texture.Height + Tile - 1) / Tile), Landscape.Shared, tile =>
        {
            var (left, low) = (tile % columns * Tile, tile / columns * Tile);
            paint(left, low, Math.Min(left + Tile, texture.Width), Math.Min(low + Tile, texture.Height));
        });
        texture.MarkChanged();
    }
}
