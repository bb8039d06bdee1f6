using Engine.Assets;
using Engine.Land;
using Engine.Numbers;

namespace Engine.Tests.Land;

/// <summary>Ground that is made of a map of letters.</summary>
public sealed class TilesFeatureTests : EngineTest
{
    private const string Kinds = """
        { "Kinds": [
          { "Name": "Water_Sea", "Letter": "~", "Height": -2, "Color": "#ffffff", "Kind": "Sand" }, { "Name": "Brick", "AlsoCalled": "Wall", "Letter": "b", "Color": "#ff0000", "Kind": "Stones" },
          { "Name": "Snow", "Letter": "w", "Waves": 1, "Grass": "#ffffff", "OtherGrass": "#ffffff" }, { "Name": "None", "Letter": ".", "Waves": 1 }
        ] }
        """;

    [Fact]
    public void Each_letter_shapes_its_own_place()
    {
        var land = Read(""" "Rows": ["......", ".bb.ww", ".bb.ww", "......"], "Heights": ["000000", "000033"] """);
        // What lies in the middle of four alike is nothing else. North is up, and all round the map is the sea.
        Assert.Equal((0, -2), (land.HeightAt(new Vector2(-4, 0)), land.HeightAt(new Vector2(-40, 0))));
        Assert.InRange(land.HeightAt(new Vector2(8, 2)), 1, 3);
        Assert.Equal((null, "Snow"), (land.MeadowAt(new Vector2(-10, 0)), land.MeadowAt(new Vector2(8, 0))));
        Assert.True(land.GrassAt(new Vector2(8, 0)).B > 0.8f, "snow is white");
        Assert.Equal(new Color32(255, 0, 0, 255), land.Painting.Paint.Pixels[30 * 60 + 26]);
        // Nothing grows on bricks, and beside them whatever finds the room.
        Assert.True(land.RoomAt(new Vector2(-4, 0)) <= 0);
        Assert.Equal(2, land.RoomAt(new Vector2(2, 0)), 0.01f);
    }

    [Fact]
    public void A_letter_that_nobody_knows_is_told_and_harms_nobody()
    {
        var land = Read(""" "Rows": ["..", ".?"] """);
        Assert.Equal(0, land.HeightAt(default), 2f);
        Assert.Contains("\"?\"", Assert.Single(Complaints));
    }

    [Theory]
    [InlineData("b", "Brick")]
    [InlineData("wall", "Brick")]
    [InlineData("BRICK", "Brick")]
    [InlineData("B", null)]
    [InlineData("", null)]
    [InlineData(null, null)]
    public void Kinds_are_found_by_letter_and_by_name(string? name, string? kind)
    {
        Write("Kinds.asset.json", Kinds.Replace("{ \"Kinds\"", "{ \"type\": \"TileKinds\", \"Kinds\""));
        Assert.Equal(kind, Resources.Load<TileKinds>("Kinds")!.Find(name)?.Name);
    }

    private Landscape Read(string map)
    {
        Write("Isle.asset.json", $$"""
            {
              "type": "Landscape", "Size": [60, 60], "PaintDetail": 1, "Waves": 0, "Grass": "#00ff00", "OtherGrass": "#00ff00",
              "Features": [{ "type": "TilesFeature", "Size": 4, "Map": { "type": "LetterMap", {{map}} }, "Kinds": {{Kinds}} }]
            }
            """);
        return Resources.Load<Landscape>("Isle")!;
    }
}
