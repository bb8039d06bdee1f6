using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Sprites;
using Roded.Utilities;

namespace Roded.Tests.Utilities;

public sealed class MultiColorRampTests : RodedTest
{
    private static readonly Color s_half = new(1, 1, 1, 0.5f);

    [Fact]
    public void A_picture_wears_the_ramp_of_a_name_and_keeps_it_when_there_is_none_of_the_next()
    {
        var thing = new SceneObject("Bar", onCanvas: true);
        var ramps = thing.AddComponent<MultiColorRampData>();
        ramps.AddColorRampData(MultiColorRamp.NO_COLOR_RAMP, Color.Black);
        ramps.AddColorRampData("Red", new Color(1, 0, 0));
        var picture = thing.AddComponent<Image>();
        picture.Color = s_half;
        var ramp = thing.AddComponent<MultiColorRamp>();
        ramp.RampData = ramps;

        ramp.RampName = "Nobody";
        Assert.Equal((MultiColorRamp.NO_COLOR_RAMP, Color.Black with { A = 0.5f }), (ramp.RampName, picture.Color));
        ramp.RampName = "Red";
        ramp.RampName = "Nobody";
        Assert.Equal((1, new Color(1, 0, 0, 0.5f)), (ramp.RampId, picture.Color));

        ramps.AddColorRampData("Red", Color.White);
        Assert.Equal(2, ramps.RampCount);
        Assert.Contains("Color ramp with name Red already exists!", Assert.Single(Complaints));
    }

    [Fact]
    public void In_space_the_picture_of_an_atlas_wears_it()
    {
        var sprite = Make<RodedSprite>("Hat");
        sprite.Color = s_half;
        var ramp = sprite.SceneObject.AddComponent<MultiColorRamp>();
        ramp.CurrentRamp = new ColorRampData("Red", new Color(1, 0, 0));
        Assert.Equal(new Color(1, 0, 0, 0.5f), sprite.Color);
    }
}
