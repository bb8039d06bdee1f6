/*
 * Checks the colours a style works out and the way it is read from data. Schemes are generated
 * from one primary colour, and the results are compared as bytes, so the rounding counts. The
 * remaining tests cover the mask list, the material for grey pictures and the choice of a colour
 * by type.
 */
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Styles;

namespace Roded.Tests.UI;

public class StyleTests : RodedTest
{
    /// <summary>
    /// 0.5 x 255 = 127.5 is rounded up to 128; parts outside 0 to 1 are held at 0 and 255.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 128)]
    [InlineData(-1, 0)]
    [InlineData(2, 255)]
    public void Grayscale_colours_are_rounded_to_bytes(float part, byte expected)
        => Assert.Equal(new Color32(expected, expected, expected), new GrayscaleColorBlock(new Color(part, part, part), default, default).BaseColor);

    /// <summary>
    /// The list may name a platform twice. AfterRead must take both without throwing, and the
    /// lookup gives the first.
    /// </summary>
    [Fact]
    public void Two_masks_for_one_platform_are_both_kept()
    {
        var masks = new PlatformStyleMaskDictionary();
        masks.KeyValuePairList.Add(new PlatformStyleMaskPair { Key = RuntimePlatform.Android, Value = ZUIStyleMask.Text });
        masks.KeyValuePairList.Add(new PlatformStyleMaskPair { Key = RuntimePlatform.Android, Value = ZUIStyleMask.Background });
        masks.AfterRead();
        Assert.Equal((2, ZUIStyleMask.Text), (masks.Count, masks[RuntimePlatform.Android]));
    }

    [Fact]
    public void A_scheme_follows_from_the_primary_colour()
    {
        var style = DataAsset.Create<ZUIStyleResource>();
        style.PrimaryColor = new Color32(200, 100, 0);
        style.GenerateColorSchemeFromPrimaryColor();
        Assert.Equal((new Color32(0, 0, 0), style.PrimaryColor), (style.TextColor, style.BackgroundColor));
        // Halfway to white: (200 + 255) / 2 = 227.5, rounded to 228. The outline is halfway to
        // black, and the highlight below is 0.875 of the primary colour.
        Assert.Equal(new Color32(228, 178, 128), (Color32)style.ToggleButtonColors.PressedColor);
        Assert.Equal(new Color32(100, 50, 0), style.GrayscaleColors.OutlineColor);
        style.GenerateColorSchemeFromPrimaryColorAppleTV();
        Assert.Equal(new Color32(175, 88, 0), (Color32)style.ButtonColors.HighlightedColor);
    }

    [Fact]
    public void Pictures_in_grey_get_a_material_with_the_colours_of_the_style()
    {
        Write("Shaders/Grey.shader", "color _GrayscaleBaseColor #ffffff\nsurface:\nvec4 flatColor(vec4 color, vec2 uv, vec2 extra) { return color; }\n");
        Write("Style.asset.json", """{ "type": "ZUIStyleResource", "GrayscaleShader": "Shaders/Grey", "_grayscaleColors": { "_baseColor": "#ff0000" } }""");
        var style = Engine.Assets.Resources.Load<ZUIStyleResource>("Style");
        // The shader declares only the base colour, so the outline colour is left out without a
        // complaint.
        Assert.Equal(Color.Red, style.GrayscaleMaterial.GetColor("_GrayscaleBaseColor"));
        Assert.False(style.GrayscaleMaterial.Has("_GrayscaleOutlineColor"));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Inverting takes each of the three colours from 255, as in 255 - 57 = 198, and keeps the
    /// alpha of 200. The type 9 gets the text colour.
    /// </summary>
    [Theory]
    [InlineData(GraphicColorStyler.ColorType.PrimaryInverted, 198, 70, 129, 200)]
    [InlineData((GraphicColorStyler.ColorType)9, 1, 2, 3, 4)]
    public void A_styler_finds_its_colour(GraphicColorStyler.ColorType type, byte r, byte g, byte b, byte a)
    {
        var style = DataAsset.Create<ZUIStyleResource>();
        (style.PrimaryColor, style.TextColor) = (new Color32(57, 185, 126, 200), new Color32(1, 2, 3, 4));
        Assert.Equal(new Color32(r, g, b, a), GraphicColorStyler.GetColor(style, type));
    }
}
