using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Tests.Drawing;

public sealed class RenderTextureTests
{
    // Its lower row is red and green, its upper one blue and clear.
    private static readonly Texture s_brush = new(2, 2) { Pixels = { [0] = new Color32(255, 0, 0), [1] = new Color32(0, 255, 0), [2] = new Color32(0, 0, 255), [3] = default } };

    [Theory]
    [InlineData(0, 2, "....", ".B..", ".RG.", "....")]
    // Against the clock.
    [InlineData(90, 2, "....", "..G.", ".BR.", "....")]
    [InlineData(180, 2, "....", ".GR.", "..B.", "....")]
    // Only what lies on it counts.
    [InlineData(0, 2, "....", "....", "....", "G...", 0, 1)]
    public void A_print_has_its_middle_and_its_turn(float degrees, float size, string row3, string row2, string row1, string row0, float x = 2, float y = 2)
    {
        var sheet = new RenderTexture(4, 4);
        sheet.Clear(new Color(1, 1, 1, 0));
        sheet.Paint(s_brush, new Vector2(x, y), new Vector2(size, size), degrees, Color.White);
        Assert.Equal(row0 + row1 + row2 + row3, string.Concat(sheet.Pixels.Select(static pixel => pixel.A == 0 ? '.' : pixel.R == 255 ? 'R' : pixel.G == 255 ? 'G' : pixel.B == 255 ? 'B' : '?')));
    }

    [Fact]
    public void Thin_paint_lets_what_is_below_shine_through_and_an_eraser_takes_its_share()
    {
        var (sheet, brush) = (new RenderTexture(1, 1), new Texture(1, 1) { Pixels = { [0] = new Color32(255, 0, 0, 102) } });
        sheet.Clear(new Color32(0, 0, 255));
        Paint();
        Assert.Equal(new Color32(102, 0, 153), sheet.Pixels[0]);
        Paint(erases: true);
        Assert.Equal(new Color32(102, 0, 153, 153), sheet.Pixels[0]);
        // On half a sheet there is as much more of the new colour.
        sheet.Clear(new Color(0, 0, 1, 0.5f));
        Paint();
        Assert.Equal(new Color32(145, 0, 110, 179), sheet.Pixels[0]);

        void Paint(bool erases = false) => sheet.Paint(brush, new Vector2(0.5f, 0.5f), Vector2.One, 0, Color.White, erases);
    }

    [Fact]
    public void A_copy_takes_what_was_painted_since_and_leaves_the_rest()
    {
        var sheet = new RenderTexture(4, 4);
        var copy = new TextureCopy(sheet);
        copy.Update();
        copy.Texture.Pixels[0] = new Color32(1, 2, 3);
        sheet.Paint(s_brush, new Vector2(2, 3), new Vector2(2, 2), 0, Color.White);
        copy.Update();
        Assert.Equal(new Color32(1, 2, 3), copy.Texture.Pixels[0]);
        Assert.Equal(sheet.Pixels[1..], copy.Texture.Pixels[1..]);
        // Code that writes pixels may have changed any of them.
        sheet.Pixels[5] = new Color32(4, 5, 6);
        sheet.MarkChanged();
        sheet.Paint(s_brush, new Vector2(2, 3), new Vector2(2, 2), 0, Color.White);
        copy.Update();
        Assert.Equal(sheet.Pixels, copy.Texture.Pixels);
    }
}
