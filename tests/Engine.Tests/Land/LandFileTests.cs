using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Land;
using Engine.Numbers;
using Engine.Physics;

namespace Engine.Tests.Land;

public sealed class LandFileTests : EngineTest
{
    private const string Isle = """
        {
          "type": "Landscape", "Size": [40, 40], "PaintDetail": 2, "Features": [{ "type": "PathFeature", "Points": [[-20, 0], [20, 5]], "Width": 3 }],
          "Plants": [{ "Model": "res:Tree", "Density": 8 }]
        }
        """;

    [Fact]
    public void What_the_build_made_of_a_landscape_is_what_a_game_would_make_until_somebody_changes_it()
    {
        Write("Isle.asset.json", Isle);
        Write("Tree.template.json", "{}");
        var land = Resources.Load<Landscape>("Isle")!;
        var leaf = new Mesh { Vertices = [default, new(0, 0.3f), new(0.1f, 0)], Normals = [Vector3.Up, Vector3.Up, Vector3.Up], Triangles = [[0, 1, 2]] };
        land.Plants.Add(new LandPlants { Mesh = leaf, Material = new Material(null), Density = 20 });
        LandFile.Save(land, ContentFiles.Open("Isle", ".asset.json")!, Path.Combine(ContentRoot, "Isle.land"));
        ContentFiles.Forget();
        var file = LandFile.Of(land)!;
        var ground = file.Read("Ground", LandFile.ReadMeshes)!;
        Assert.Equal(land.Ground.Select(static mesh => mesh.GetContentHash()), ground.Select(static mesh => mesh.GetContentHash()));
        Assert.Equal(land.Trees, file.Read("Trees", static part => part.ReadList<LandTree>())!);
        var (grown, found) = (LandPlanter.MakePatches(land), file.Read("Patches", part => LandFile.ReadPatches(part, land))!);
        Assert.NotEmpty(grown);
        Assert.Equal(grown.Select(static patch => (patch.Position, patch.Kind, patch.Mesh.GetContentHash())), found.Select(static patch => (patch.Position, patch.Kind, patch.Mesh.GetContentHash())));
        Assert.Equal(grown[0].Mesh.Detail.Levels[0].Triangles[0], found[0].Mesh.Detail.Levels[0].Triangles[0]);
        var painting = file.Read("Painting", LandFile.ReadPainting)!;
        Assert.Equal(land.Painting.Paint.Pixels, painting.Paint.Pixels);
        Assert.Equal(land.Painting.Meadow.Pixels, painting.Meadow.Pixels);
        // Who walks there is held up by what was read.
        Assert.True(TriangleTree.Of(ground[0]).RayCast(new Vector3(1, 20, 1), -Vector3.Up, 100, false, out _, out var down, out _, out _));
        Assert.Equal(20 - land.HeightAt(new Vector2(1, 1)), down, 0.1f);

        Write("Isle.asset.json", Isle.Replace("20, 5", "20, 9"));
        Assert.Null(LandFile.Of(land));
    }
}
