/*
 * Checks colour arithmetic against values worked out by hand: the conversion to hue, saturation
 * and lightness and back, lightening and darkening, the mixing of hues, and the reading and
 * writing of text. The tests share one constant orange and change nothing outside themselves, so
 * their order does not matter.
 */
using System;
using System.Linq;
using Engine.Numbers;
using Roded.Colors;

namespace Roded.Tests.Colors;

public sealed class ColorsTests
{
    private static readonly Color s_orange = new(1, 0.5f, 0);

    [Fact]
    public void Colours_survive_the_way_over_their_hue()
    {
        HSLColor hsl = s_orange;
        Assert.Equal((30, 1, 0.5f, 1), (hsl.H, hsl.S, hsl.L, hsl.A));
        // The fixed seed repeats the same 200 colours, so a failure can be met again.
        var random = new Random(3);
        for (var i = 0; i < 200; i++)
        {
            var color = new Color(random.NextSingle(), random.NextSingle(), random.NextSingle(), random.NextSingle());
            Color back = (HSLColor)color;
            Assert.True(((Vector4)(color - back)).LengthSquared < 1e-9f, $"{color} came back as {back}");
        }
    }

    [Fact]
    public void Light_and_dark_keep_the_hue()
    {
        Assert.True(new Color(0.5f, 0.25f, 0) == s_orange.Darken(0.5f));
        Assert.True(new Color(1, 0.75f, 0.5f) == s_orange.Lighten(0.5f));
        // Half of 255 is 127.5 and comes out as 128, whereas ToHex below turns 127.5 into 7F.
        Assert.Equal(new Color32(128, 64, 0), new Color32(255, 128, 0).Darken(0.5f));
        Assert.True(Color.White == Color.Grey.Lighten(1));
    }

    [Fact]
    public void Hues_mix_the_shorter_way()
    {
        Assert.Equal(0, HSLUtility.Average(new HSLColor(350, 1, 0.5f), new HSLColor(10, 1, 0.5f), 0.5f).H % 360, 3);
        Assert.Equal(0, HSLUtility.Average(new HSLColor(10, 1, 0.5f), new HSLColor(350, 1, 0.5f), 0.5f).H % 360, 3);
        // From 10 to 350 it is 20 degrees backwards; three quarters of that is 15, and 10 - 15
        // wraps to 355.
        Assert.Equal(355, HSLUtility.Average(new HSLColor(10, 1, 0.5f), new HSLColor(350, 1, 0.5f), 0.75f).H, 3);
        Assert.Equal(60, HSLUtility.Average(new HSLColor(40, 1, 0.5f), new HSLColor(80, 1, 0.5f), 0.5f).H, 3);
        Assert.Equal(Color.White, HSLUtility.AverageColor(Enumerable.Empty<Color>()));
    }

    [Fact]
    public void Colours_are_read_from_text()
    {
        Assert.True(new Color(0.1f, 0.2f, 0.3f, 0.4f) == ColorExtensions.Parse("RGBA(0.100, 0.200, 0.300, 0.400)"));
        // Without the alpha the whole text is given up for white.
        Assert.Equal(Color.White, ColorExtensions.Parse("RGBA(0.1, 0.2, 0.3)"));
        Assert.Equal(Color.White, ColorExtensions.Parse(""));
        Assert.Equal("FF7F00", s_orange.ToHex());
        Assert.Equal(default, ColorExtensions.FromHex("FF80000"));
    }
}
