using System;
using System.Linq;
using Engine.Assets;
using Engine.Land;
using Engine.Numbers;

namespace Engine.Tests.Land;

public sealed class TerrainTests : EngineTest
{
    /// <summary>Who is left out where the ground is painted piece by piece would have changed nothing there.</summary>
    [Theory]
    [InlineData("""{ "type": "PathFeature", "Points": [[-40, -30], [0, 0], [30, 45]], "Width": 4 }""")]
    [InlineData("""{ "type": "PathFeature", "Points": [[-40, -30], [40, 0]], "Width": 1 }""")]
    [InlineData("""{ "type": "SquareFeature", "At": [10, 10], "Radius": 12, "Color": "#ff0000" }""")]
    [InlineData("""{ "type": "SeaFeature", "Points": [[-20, -20], [20, -25], [15, 20], [-25, 15]], "Beach": 0.5 }""")]
    [InlineData("""{ "type": "StepsFeature", "Points": [[-40, -30], [0, 0], [30, 45]], "Every": 2, "Aside": 1, "Size": [0.6, 0.8], "Toes": 3 }""")]
    [InlineData("""{ "type": "SeaFeature", "Points": [[-20, -20], [20, -25], [15, 20], [-25, 15]], "Beach": 4 }""")]
    [InlineData("""{ "type": "TilesFeature", "Size": 6, "Map": { "type": "LetterMap", "Rows": ["ggggggggg", "gggggggrg", "ggrrggg", "ggggggggg", "gggggg~gg"] }, "Kinds": { "Kinds": [{ "Letter": "g" }, { "Letter": "r", "Color": "#ff0000" }, { "Letter": "~", "Name": "Water_Sea", "Color": "#0000ff", "Rim": 1 }] } }""")]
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
    public void In_snow_only_grows_what_belongs_there()
    {
        Write("Isle.asset.json", """
            {
              "type": "Landscape", "Size": [40, 40], "PaintDetail": 1, "Grass": "#00ff00", "OtherGrass": "#00ff00",
              "Features": [{ "type": "MeadowFeature", "Name": "Snow", "Points": [[0, -30], [30, -30], [30, 30], [0, 30]], "Grass": "#ffffff", "OtherGrass": "#ffffff" }],
              "Plants": [{ "Model": "res:Tree", "Density": 20 }, { "Model": "res:Fir", "Density": 20, "Meadow": "Snow" }]
            }
            """);
        Write("Tree.template.json", "{}");
        Write("Fir.template.json", "{}");
        var land = Resources.Load<Landscape>("Isle")!;
        Assert.Equal((new Color(0, 1, 0), Color.White), (land.GrassAt(new Vector2(-12, 0)), land.GrassAt(new Vector2(12, 0))));
        Assert.Equal([0, 1], land.Trees.Select(static plant => plant.Kind).Distinct());
        // The border swings a little.
        Assert.All(land.Trees.Where(static plant => MathF.Abs(plant.Spot.Position.X) > 5), static plant => Assert.Equal(plant.Kind == 1, plant.Spot.Position.X > 0));
    }

    [Fact]
    public void A_strip_of_flowers_lies_along_its_line_and_rises_to_its_middle()
    {
        Write("Isle.asset.json", """
            {
              "type": "Landscape", "Size": [40, 40], "Waves": 0,
              "Features": [{ "type": "MeadowFeature", "Name": "Poppies", "Points": [[0, -30], [0, 0], [0, 30]], "Width": 4, "Height": 0.5, "Edge": 1 }],
              "Plants": [{ "Model": "res:Poppy", "Density": 60, "Room": 0, "Meadow": "Poppies" }]
            }
            """);
        Write("Poppy.template.json", "{}");
        var land = Resources.Load<Landscape>("Isle")!;
        Assert.Equal((0.5f, 0, 0), (land.HeightAt(default), land.HeightAt(new Vector2(2, 0)), land.HeightAt(new Vector2(-9, 0))));
        Assert.NotEmpty(land.Trees);
        Assert.All(land.Trees, static plant => Assert.InRange(plant.Spot.Position.X, -2, 2));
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
