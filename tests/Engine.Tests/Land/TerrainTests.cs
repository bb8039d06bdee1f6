using Engine.Assets;
using Engine.Drawing;
using Engine.Land;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Land;

public sealed class TerrainTests : EngineTest
{
    /// <summary>Who is left out where the ground is painted piece by piece would have changed nothing there.</summary>
    [Theory]
    [InlineData("""{ "type": "PathFeature", "Points": [[-40, -30], [0, 0], [30, 45]], "Width": 4 }""")]
    [InlineData("""{ "type": "PathFeature", "Points": [[-40, -30], [40, 0]], "Width": 1 }""")]
    [InlineData("""{ "type": "SquareFeature", "At": [10, 10], "Radius": 12, "Color": "#ff0000" }""")]
    [InlineData("""{ "type": "SeaFeature", "Points": [[-20, -20], [20, -25], [15, 20], [-25, 15]], "Beach": 4 }""")]
    public void Ground_is_painted_by_all_who_reach_there(string feature)
    {
        Write("Isle.asset.json", $$"""{ "type": "Landscape", "Size": [120, 120], "PaintDetail": 2, "Features": [{{feature}}] }""");
        var land = Resources.Load<Landscape>("Isle")!;
        var paint = land.Painting.Paint;
        for (var i = 0; i < paint.Pixels.Length; i++)
        {
            var point = land.PaintAt(new Vector2(i % paint.Width + 0.5f, i / paint.Width + 0.5f) / 2 + land.Corner, [.. land.Features]);
            Assert.Equal<Color32>(point.Color.WithAlpha(point.Covered), paint.Pixels[i]);
        }
    }

    [Fact]
    public void A_square_may_end_in_a_step()
    {
        Write("Stage.asset.json", """
            { "type": "Landscape", "Size": [20, 20], "Cell": 1, "Waves": 0, "PaintDetail": 1, "Features": [{ "type": "SquareFeature", "Radius": 5, "Slope": 0, "Height": 2 }] }
            """);
        var land = Resources.Load<Landscape>("Stage")!;
        Assert.Equal((2, 2, 0), (land.HeightAt(default), land.HeightAt(new Vector2(5, 0)), land.HeightAt(new Vector2(6, 0))));
    }
}
