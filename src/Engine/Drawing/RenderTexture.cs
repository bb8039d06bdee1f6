using System;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// A picture that cameras and code paint on while the game runs, and that can be read back. Code paints on its pixels,
/// so it works without a graphics card too; what a camera drew comes into them with <see cref="ReadBack"/>.
/// </summary>
public sealed class RenderTexture(int width, int height, string name = "") : Texture(width, height, name)
{
    /// <summary>A camera has drawn here since the pixels were last written or read.</summary>
    internal bool IsDrawn { get; set; }

    /// <summary>Asked for since the last camera drew here.</summary>
    internal float? DepthToClear { get; set; }

    /// <summary>Brings what cameras drew into <see cref="Texture.Pixels"/>.</summary>
    public void ReadBack()
    {
        if (IsDrawn)
        {
            Picture.ReadBack(this);
            IsDrawn = false;
        }
    }

    private protected override void TakeDrawn() => ReadBack();

    public void Clear(Color color)
    {
        Array.Fill(Pixels, color);
        IsDrawn = false;
        MarkChanged();
    }

    /// <summary>Forgets how far away everything is that was drawn: the next camera draws over it. 1 is the furthest.</summary>
    public void ClearDepth(float depth = 1) => DepthToClear = depth;

    /// <summary>
    /// Paints a texture, turned and tinted, with its middle at a pixel from the bottom left. As an eraser it takes away
    /// where it is solid.
    /// </summary>
    public void Paint(Texture brush, Vector2 middle, Vector2 size, float degrees, Color tint, bool erases = false)
    {
        ReadBack();
        var (sin, cos) = MathF.SinCos(degrees * Maths.RadiansPerDegree);
        var reach = size.Length / 2 + 1;
        int x0 = Math.Max(0, (int)(middle.X - reach)), x1 = Math.Min(Width - 1, (int)(middle.X + reach));
        int y0 = Math.Max(0, (int)(middle.Y - reach)), y1 = Math.Min(Height - 1, (int)(middle.Y + reach));
        for (var y = y0; y <= y1; y++)
        {
            for (var x = x0; x <= x1; x++)
            {
                var way = new Vector2(x + 0.5f, y + 0.5f) - middle;
                float u = (way.X * cos + way.Y * sin) / size.X + 0.5f, v = (way.Y * cos - way.X * sin) / size.Y + 0.5f;
                if (u is < 0 or >= 1 || v is < 0 or >= 1)
                {
                    continue;
                }
                var paint = brush.Sample(u, v) * tint;
                ref var pixel = ref Pixels[y * Width + x];
                pixel = erases ? ((Color)pixel).WithAlpha(pixel.A / 255f * (1 - paint.A)) : Over(paint, pixel);
            }
        }
        MarkChanged();
    }

    private static Color Over(Color paint, Color below)
    {
        var alpha = paint.A + below.A * (1 - paint.A);
        if (alpha <= 0)
        {
            return Color.Clear;
        }
        var share = paint.A / alpha;
        return new Color(Maths.Lerp(below.R, paint.R, share), Maths.Lerp(below.G, paint.G, share), Maths.Lerp(below.B, paint.B, share), alpha);
    }
}
