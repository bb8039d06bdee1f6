/*
 * Checks how a map of ground cells becomes outlines, meshes and scene objects. A test hands Build
 * a few short strings; Build writes them as a tile map in JSON and takes a TerrainBuilder through
 * Setup, ParseJson, GatherTileEdges and GatherMeshEdges, in that order. The tests then read
 * MeshDatas or TileMap, or go on themselves with MoveBlendPoints or GenerateMap. Settings supplies
 * the ranking, names and depths on which the expected results rest.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Newtonsoft.Json;
using Tiles;

namespace ZARQ.Tests.Tiles;

/// <summary>Small maps, drawn as text, beside the outlines that come of them.</summary>
public sealed class TerrainBuilderTests : GameTest
{
    // Each letter is a kind of ground.
    private const string Grounds = "gsw~c";
    /// <summary>
    /// Runs in step with Grounds: a letter's index there is its type's index here. Build looks up
    /// one way and Letter the other, so a new kind must go into both at the same place.
    /// </summary>
    private static readonly eTerrainType[] s_grounds = [eTerrainType.Grass_Harborvale, eTerrainType.Sand_Dry, eTerrainType.Sand_Wet, eTerrainType.Water_Pond, eTerrainType.Cobblestone];

    /// <summary>Outlines run clockwise from above; what follows "-" is a hole in what stands before it.</summary>
    [Theory]
    [InlineData("g", "g 0,0 0,1 1,1 1,0")]
    [InlineData("gg/gg", "g 0,1 0,2 2,2 2,0 0,0")]
    // Somebody else in the middle: a hole, and who fills it.
    [InlineData("ggg/gsg/ggg", "g 0,1 0,3 3,3 3,0 0,0 - 1,1 2,1 2,2 1,2; s 1,1 1,2 2,2 2,1")]
    // Corner touches corner: two pieces, not one that crosses itself.
    [InlineData("gs/sg", "g 0,1 0,2 1,2 1,1; g 1,0 1,1 2,1 2,0; s 0,0 0,1 1,1 1,0; s 1,1 1,2 2,2 2,1")]
    // A lake on an island in a lake.
    [InlineData("~~~~~/~ggg~/~g~g~/~ggg~/~~~~~", "~ 0,1 0,5 5,5 5,0 0,0 - 1,1 4,1 4,4 1,4; g 1,2 1,4 4,4 4,1 1,1 - 2,2 3,2 3,3 2,3; ~ 2,2 2,3 3,3 3,2")]
    public void Cells_of_one_kind_become_one_outline(string map, string outlines)
    {
        var builder = Build(map);
        Assert.Equal(Sort(outlines.Split("; ")), Sort(builder.MeshDatas.Select(Write)));

        // An edge gives only its start, A; its end is the start of the next, so the list of starts
        // is the whole outline.
        static string Write(TerrainMeshData mesh) => string.Join(" - ", mesh.Holes.Select(Corners).Prepend($"{Letter(mesh)} {Corners(mesh.Edges)}"));
        static string Corners(List<TerrainEdge> edges) => string.Join(' ', edges.Select(static edge => $"{edge.A.X},{edge.A.Z}"));
        // Where an outline begins doesn't matter.
        static IEnumerable<string> Sort(IEnumerable<string> all) => all.Select(static one => string.Join(" - ", one.Split(" - ").Select(Turn))).Order();
        // Turns the list of corners until the smallest by text stands first, keeping their
        // direction: "g 0,1 0,2 2,2 2,0 0,0" becomes "g 0,0 0,1 0,2 2,2 2,0". A hole has no
        // letter, which shows in its second character being a comma.
        static string Turn(string outline)
        {
            var letter = outline[1] == ' ' ? outline[..2] : "";
            var corners = outline[letter.Length..].Split(' ');
            var first = Array.IndexOf(corners, corners.Min(StringComparer.Ordinal));
            return letter + string.Join(' ', corners[first..].Concat(corners[..first]));
        }
    }

    [Fact]
    public void Steps_part_the_ground_and_ramps_join_it()
    {
        Assert.Equal(2, Build("gg", "01").MeshDatas.Count);
        // Up to the east, between a low and a high cell: three planes, and the ramp's edges meet both.
        var ramp = Build("ggg", "001", "-U-").MeshDatas;
        Assert.Equal(3, ramp.Count);
        // The ramp is known by its normal, the only one that doesn't point straight up; Single
        // fails if no plane is tilted, or more than one.
        Assert.Equal(2, ramp.Single(static mesh => mesh.Edges[0].Normal != Vector3.Up).Edges.Count(static edge => edge.NeighbourTerrainType == 0));
    }

    [Fact]
    public void The_corner_that_is_cut_off_belongs_to_the_lower_neighbour()
    {
        // To the north lies sand, low; to the east grass, as high as the cell itself.
        var builder = Build("sg/gg", "01/11", "--/N-");
        // The first row of text is the northernmost, so [0, 0] is the first cell of the last row,
        // the one marked N.
        var cut = builder.TileMap[0, 0];
        Assert.Equal((0, eTerrainType.Sand_Dry), (cut.LowerHeight, cut.LowerTerrainType));
    }

    /// <summary>Whatever the map, every cell is covered once, and every piece becomes a mesh.</summary>
    [Fact]
    public void Five_hundred_maps_by_chance_have_no_gaps()
    {
        // The fixed seed brings the same maps on the next run, so a failure can be repeated; the
        // messages carry the map as well.
        var random = new Random(3);
        for (var i = 0; i < 500; i++)
        {
            var map = string.Join('/', Enumerable.Range(0, 7).Select(_ => string.Concat(Enumerable.Range(0, 7).Select(_ => Grounds[random.Next(3)]))));
            var area = 0f;
            foreach (var mesh in Build(map).MeshDatas)
            {
                Assert.True(Roded.Mathematics.PolygonMesher.TryMake(TerrainMeshData.GetPoints(mesh.Edges), mesh.Holes.ConvertAll(TerrainMeshData.GetPoints), Vector3.Up, out var made, out var problem), $"{map}: {problem}");
                area += AreaOf(made);
            }
            // Seven by seven cells of size one make 49. A gap makes the sum smaller and an overlap
            // makes it larger; the margin is for rounding.
            Assert.True(MathF.Abs(area - 49) < 0.05f, $"{map} covers {area}");
        }
    }

    [Fact]
    public void Ground_that_runs_over_other_ground_pushes_its_edge_back()
    {
        var builder = Build("gs");
        builder.MoveBlendPoints();
        var sand = builder.MeshDatas.Single(static mesh => Letter(mesh) == 's');
        // The border lay at 1. Grass ranks above sand, so the sand draws back by 0.4, the second
        // number of the grass's BlendTiling in Settings, while the grass stays where it was.
        Assert.Equal(1.4f, TerrainMeshData.GetPoints(sand.Edges).Min(static point => point.X), 0.001f);
        Assert.Equal(1, TerrainMeshData.GetPoints(builder.MeshDatas.Single(static mesh => Letter(mesh) == 'g').Edges).Max(static point => point.X), 0.001f);
        // All round a stone the corners become arcs, and it stays closed.
        builder = Build("sss/sgs/sss");
        builder.MoveBlendPoints();
        var hole = builder.MeshDatas.Single(static mesh => Letter(mesh) == 's').Holes.Single();
        // Four straight sides, and at each of the four corners an arc of CORNER_VERTICES edges.
        Assert.Equal(4 + 4 * TerrainBuilder.CORNER_VERTICES, hole.Count);
        // The remainder leads from the last edge back to the first, so the closing joint is
        // measured too.
        Assert.All(hole.Select((edge, i) => (edge.B - hole[(i + 1) % hole.Count].A).Length), static gap => Assert.True(gap < 0.001f));
    }

    [Fact]
    public void A_pond_has_a_floor_to_drive_on_and_what_fails_is_alone_missing()
    {
        var builder = Build("ggg/g~g/ggg");
        builder.ClearGeneratedMap();
        builder.GenerateMap();
        Assert.Empty(Complaints);
        // There is no wet sand on this map: this is the pond's floor, made of the ground ranked
        // just below Water_Pond and lying DrivableDepth, here 2, beneath the surface.
        var floor = builder.SceneObject.GetComponentsInChildren<MeshRenderer>().Single(static renderer => renderer.SceneObject.Name == "Sand_Wet");
        Assert.Equal(-2, floor.Mesh.Bounds.Center.Y, 0.001f);
        Assert.Equal(3, builder.Transform.ChildCount);
        Assert.Equal("Mat_Lawn", builder.SceneObject.GetComponentsInChildren<MeshRenderer>().Single(static renderer => renderer.SceneObject.Name == "Grass_Harborvale").SharedMaterials[0].Name);
        builder.ClearGeneratedMap();
        Assert.Equal(0, builder.Transform.ChildCount);
    }

    [Theory]
    [InlineData("Sand_Wet", "Water_Pond", "Sand_Wet")]
    [InlineData("Sand_Dry", "Grass_Harborvale", "Water_Pond")]
    [InlineData("Grass_Harborvale", "Grass_Harborvale", "Sand_Dry")]
    public void Ground_is_ranked(string type, string higher, string lower)
    {
        var settings = Settings();
        var ground = Enum.Parse<eTerrainType>(type);
        // At either end of the ranking there is nothing further, and a ground gets itself back:
        // Sand_Wet is its own lower one, Grass_Harborvale its own higher one.
        Assert.Equal((higher, lower), (settings.GetHigherPriority(ground).ToString(), settings.GetLowerPriority(ground).ToString()));
        // The higher ground comes first in the name, though it is passed last. Grass goes by its
        // ShortName; wet sand has none and keeps its type's name.
        Assert.Equal("Mat_Blend_LawnTOSand_Wet", settings.GetTerrainMaterial(default, eTerrainType.Sand_Wet, eTerrainType.Grass_Harborvale).Name);
        Assert.Equal("37", settings.GetTerrainName((eTerrainType)37));
    }

    /// <summary>
    /// Rows are parted by "/" and must be as long as the first; a letter that isn't in Grounds
    /// throws. Without heights all cells lie at 0, and without corners none is cut or sloped.
    /// </summary>
    private TerrainBuilder Build(string map, string heights = null, string corners = null)
    {
        var rows = map.Split('/');
        string[] high = heights?.Split('/'), cut = corners?.Split('/');
        var cells = from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[0].Length) select (x, y);
        // A tile's number is its set's firstgid plus its place in the set: height 1 is written as
        // 102 and read back as 1. Zero means no tile, which is what "-" in corners comes to.
        var text = JsonConvert.SerializeObject(new
        {
            layers = new[]
            {
                Layer("Terrains", (x, y) => (int)s_grounds[Grounds.IndexOf(rows[y][x])] + 1),
                Layer("Heights", (x, y) => (high is null ? 0 : high[y][x] - '0') + 101),
                Layer("Corners", (x, y) => cut?[y][x] switch { 'N' => 202, 'U' => 205, _ => 0 }),
            },
            tilesets = new[] { new { firstgid = 1, source = "Terrain.tsx" }, new { firstgid = 101, source = "Height.tsx" }, new { firstgid = 201, source = "Corner.tsx" } },
        });
        // Each step works on what the one before it left. The blend points are not moved here, so
        // outlines keep to whole numbers unless a test moves them.
        var builder = new SceneObject("Ground").AddComponent<TerrainBuilder>();
        builder.Setup(new TextAsset("Map", text, []), Settings());
        builder.ParseJson();
        builder.GatherTileEdges();
        builder.GatherMeshEdges();
        return builder;

        object Layer(string name, Func<int, int, int> tile) => new { name, width = rows[0].Length, height = rows.Length, data = cells.Select(cell => tile(cell.x, cell.y)).ToArray() };
    }

    private TileMapSettings Settings()
    {
        // Settings are asked for by Build and by tests directly, so the file is written only when
        // nothing can be loaded yet.
        if (Resources.Load<TileMapSettings>("GroundSettings") is { } known)
        {
            return known;
        }
        Write("GroundSettings.asset.json", """
            {
              "type": "TileMapSettings", "m_TerrainPriorities": ["Grass_Harborvale", "Sand_Dry", "Water_Pond", "Sand_Wet"], "m_TerrainNames": [{ "TerrainType": "Grass_Harborvale", "ShortName": "Lawn" }],
              "m_TerrainProperties": [{ "TerrainType": "Grass_Harborvale", "BlendTiling": [1, 0.4] }, { "TerrainType": "Sand_Wet" }], "m_LiquidProperties": [{ "LiquidType": "Water_Pond", "DrivableDepth": 2 }]
            }
            """);
        return Resources.Load<TileMapSettings>("GroundSettings");
    }

    private static char Letter(TerrainMeshData mesh) => Grounds[Array.IndexOf(s_grounds, (eTerrainType)mesh.Edges[0].TerrainType)];

    private static float AreaOf(Mesh mesh)
    {
        var area = 0f;
        for (var i = 0; i < mesh.Triangles[0].Length; i += 3)
        {
            Vector3 a = mesh.Vertices[mesh.Triangles[0][i]], b = mesh.Vertices[mesh.Triangles[0][i + 1]], c = mesh.Vertices[mesh.Triangles[0][i + 2]];
            // Half the cross product's Y is the area seen from above. Clockwise counts as
            // positive: (0,0), (0,1), (1,1) in X and Z gives 0.5, and a triangle facing down would
            // be subtracted.
            area += Vector3.Cross(b - a, c - a).Y / 2;
        }
        return area;
    }
}
