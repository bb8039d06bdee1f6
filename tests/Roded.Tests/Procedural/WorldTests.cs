/*
 * Checks the making of tile worlds, from the matching of neighbour masks to finished scene objects
 * and landscapes. Most tests write a world definition as JSON, load it through Read, lay the tiles
 * and compare them with a map drawn as text by Draw. In these maps a letter is a tile type, a
 * slash ends a row, and the top row has the highest y. Mutators change the tiles in between,
 * either as part of the world's own definition or handed to Generate later.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Land;
using Engine.Numbers;
using Engine.Objects;
using Roded.Procedural.StagedParametric;
using Roded.Procedural.StagedParametric.Mutators;

namespace Roded.Tests.Procedural;

/// <summary>Worlds of tiles, made by rules and from pictures.</summary>
public sealed class WorldTests : RodedTest
{
    /// <summary>
    /// Gives each world written by Read an asset name of its own, so that a test can load several
    /// without one taking the place of another.
    /// </summary>
    private int _count;

    /// <summary>
    /// The written mask goes row by row without the tile itself: three above, left, right, three
    /// below. The ring goes clockwise from the upper left, highest bit first. So the fifth digit,
    /// the right neighbour, becomes the fourth bit from the top, and the fourth digit, the left
    /// one, comes last. Spaces do not count.
    /// </summary>
    [Theory]
    [InlineData("0000 1000", 0b0001_0000)]
    [InlineData("11100000", 0b1110_0000)]
    [InlineData("00010000", 0b0000_0001)]
    [InlineData("00000111", 0b0000_1110)]
    public void A_mask_is_read_round_the_tile(string written, int ring) => Assert.Equal(ring, TileRule.ToCircularMask(written));

    [Theory]
    // A neighbour to the east fits as it is, one to the north after three quarter turns.
    [InlineData("00001000", 0)]
    [InlineData("01000000", 270)]
    [InlineData("01001010", 0)]
    [InlineData("10100101", -1)]
    public void A_look_is_turned_until_it_fits(string around, int rotation)
    {
        // The rule asks for sand in the east only. Its zeros demand nothing, so sand in the north
        // and south as well still fits unturned. Turned clockwise, east goes to south, west and
        // then north, hence 270. Corners alone fit no turn, and the answer is null and 0 rather
        // than the plain prefab.
        var definition = new TileDefinition { PrefabPath = "Plain", Rules = [new TileRule { NeighborType = "Sand", NeighborsMask = "00001000", PrefabPath = "Shore" }] };
        var found = definition.GetPrefabPath(new Dictionary<string, string> { ["Sand"] = around }, out var turned);
        Assert.Equal(rotation < 0 ? (null, 0) : ("Shore", rotation), (found, turned));
    }

    [Fact]
    public void A_colour_that_is_nearly_right_is_enough()
    {
        var world = new Generic_WorldDefinition();
        // The search by nearness accepts a small difference in colour, but four more steps of
        // green are too many. The exact search refuses even the near colour, and the search by
        // name ignores case.
        Assert.Equal("Grass_Harborvale", world.GetApproximateTileByColor(new Color32(103, 160, 66, 255)).Name);
        Assert.Null(world.GetApproximateTileByColor(new Color32(103, 164, 66, 255)));
        Assert.Null(world.GetTileDefinitionByColor(new Color32(103, 160, 66, 255)));
        Assert.Equal("Water_Pond", world.GetTileDefinitionByName("water_pond").Name);
    }

    /// <summary>Each row is a step: the map before, the rule, and the map after it.</summary>
    [Theory]
    [InlineData("aaaa/aaaa/aaaa/aaaa", """{ "type": "Replace", "_ifType": "a", "_changeToType": "b", "_isEdge": true }""", "bbbb/baab/baab/bbbb")]
    [InlineData("aaaa/aaaa/aaaa/aaaa", """{ "type": "Replace", "_ifType": "a", "_changeToType": "b", "_isEdge": false }""", "aaaa/abba/abba/aaaa")]
    [InlineData("aaab/aaaa", """{ "type": "Replace", "_ifType": "b", "_changeToType": "c" }""", "aaac/aaaa")]
    // The land grows by one tile on all sides with each round, and looks only at the tiles from before the round.
    [InlineData("aaaaa/aaaaa/aabaa/aaaaa/aaaaa", """{ "type": "CellularAutomata", "_ifType": "a", "_changeToType": "b", "_neighborType": "b" }""", "aaaaa/abbba/abbba/abbba/aaaaa")]
    [InlineData("aaaaa/aaaaa/aabaa/aaaaa/aaaaa", """{ "type": "CellularAutomata", "_ifType": "a", "_changeToType": "b", "_neighborType": "b", "_iterations": 2 }""", "bbbbb/bbbbb/bbbbb/bbbbb/bbbbb")]
    [InlineData("aaa/aaa/aaa", """{ "type": "CellularAutomata", "_ifType": "a", "_changeToType": "b", "_neighborType": "a", "_neighborsCount": { "Min": 4, "Max": 8 } }""", "aba/bbb/aba")]
    public void Rules_change_the_tiles(string before, string rule, string after)
    {
        var rows = before.Split('/');
        var world = Read($$""" "_defaultTileType": "a", "_dimensions": [{{rows[0].Length}}, {{rows.Length}}] """);
        // The tiles must be laid before their types can be set. This world has no mutators of its
        // own, so the map below is not changed before the rule runs.
        world.LayTiles();
        for (var i = 0; i < before.Length; i++)
        {
            if (before[i] != '/')
            {
                // A row takes its length plus one character for the slash, and the first row is
                // the top one. In "aaab/aaaa" the b has index 3, so x = 3 % 5 = 3 and y = 2 - 1 -
                // 3 / 5 = 1.
                world.Tiles[i % (rows[0].Length + 1), rows.Length - 1 - i / (rows[0].Length + 1)].Type = before[i].ToString();
            }
        }
        Write("Rule.asset.json", $$"""{ "type": "Generic_WorldDefinitionAsset", "_data": { "_mutators": [{{rule}}] } }""");
        // Only the mutators of the loaded rule are wanted, applied to the tiles already there. In
        // the case with 4 to 8 neighbours, a corner of the 3 by 3 map has 3, a side 5 and the
        // middle 8, so the corners alone stay.
        world.Generate(Resources.Load<WorldDefinitionAsset>("Rule")!.Data);
        Assert.Equal(after, Draw(world));
    }

    [Fact]
    public void A_world_can_be_drawn_and_put_into_another()
    {
        // The picture carries colours only, so both worlds need the same kinds with the same
        // colours to turn tiles into pixels and back.
        const string kinds = """ "_defaultTileType": "a", "_tileDefinitions": [{ "_name": "a", "_color": "#102030" }, { "_name": "b", "_color": "#f0e0d0" }] """;
        var (small, large) = (Read($"{kinds}, \"_dimensions\": [4, 2]"), Read($"{kinds}, \"_dimensions\": [6, 4]"));
        small.LayTiles();
        large.LayTiles();
        small.Tiles[0, 1].Type = small.Tiles[3, 0].Type = "b";
        // The small map is 4 by 2, so around (3, 2) it covers x from 1 to 4 and y from 1 to 2. Its
        // tile (0, 1) lands on (1, 2) and its tile (3, 0) on (4, 1). The two marks in opposite
        // corners would show a flipped picture.
        new ReplaceFromTexture { CenterPosition = new Vector2Int(3, 2) }.LoadFromTexture(large, small.CreateTileMapTexture());
        Assert.Equal("aaaaaa/abaaaa/aaaaba/aaaaaa", Draw(large));
    }

    [Fact]
    public void The_same_seed_gives_the_same_world_and_leaves_all_other_chances_alone()
    {
        const string rules = """ "_defaultTileType": "a", "_dimensions": [12, 12], "_mutators": [{ "type": "Replace", "_ifType": "a", "_changeToType": "b", "_chancePerTile": 0.4 }, { "type": "CellularAutomata", "_ifType": "a", "_changeToType": "b", "_neighborType": "b", "_neighborsCount": { "Min": 5, "Max": 8 } }] """;
        SharedRandom.Seed(5);
        // Remembers the first number after seeding. The same seed is set again before the worlds
        // are made, so an equal number afterwards proves that they drew nothing from the shared
        // source.
        var next = SharedRandom.Value;
        SharedRandom.Seed(5);
        var worlds = new[] { 1, 1, 2 }.Select(seed => Read($"{rules}, \"_seed\": {seed}")).ToArray();
        Array.ForEach(worlds, static world => world.LayTiles());
        Assert.Equal(next, SharedRandom.Value);
        Assert.Equal(Draw(worlds[0]), Draw(worlds[1]));
        Assert.NotEqual(Draw(worlds[0]), Draw(worlds[2]));
        // On every machine: ground that players have seen must not become other ground.
        Assert.Equal("bbaaababbaab/bbaaaabbbbba", Draw(worlds[0])[..25]);
    }

    [Fact]
    public void The_higher_tile_has_the_wall()
    {
        var tiles = World.CreateTiles(new Vector2Int(2, 1), "a");
        (tiles[0, 0].Height, tiles[1, 0].Height) = (3, 1);
        var walls = World.CreateWalls(tiles, "Default", 3);
        // A side has as many wall layers as the tile stands above its neighbour: 3 - 1 = 2 on the
        // right, and the full 3 where the map ends. The lower tile has its own height of 1 on the
        // open sides and none towards the higher one.
        Assert.Equal([3, 2, 3, 3], Enum.GetValues<World.Direction2D>().Select(direction => Enumerable.Range(0, 3).Count(layer => walls[0, 0, (int)direction, layer] is not null)));
        Assert.Equal([1, 1, 1, 0], Enum.GetValues<World.Direction2D>().Select(direction => Enumerable.Range(0, 3).Count(layer => walls[1, 0, (int)direction, layer] is not null)));
        // A wall keeps the height and type of the floor at its foot, which is that of the
        // neighbour.
        Assert.Equal((1, "a"), (walls[0, 0, (int)World.Direction2D.Right, 0].FloorHeight, walls[0, 0, (int)World.Direction2D.Right, 0].FloorType));
        // There must be room for the highest tile: with 2 layers, a height of 3 is refused.
        Assert.Throws<ArgumentOutOfRangeException>(() => World.CreateWalls(tiles, "Default", 2));
    }

    [Fact]
    public void Tiles_stand_where_their_map_says_and_know_their_neighbours()
    {
        Write("Plate.template.json", """{ "components": ["MeshRenderer", "SetQuad"] }""");
        Write("Step.template.json", "{}");
        var world = Read("""
            "_defaultTileType": "Water_Sea", "_dimensions": [2, 1], "_tileSize": 3, "_heightMapScale": 2, "_tileDefinitions": [{ "_name": "Water_Sea", "_prefabPath": "Plate" }],
            "_wallDefinitions": [{ "_name": "Default", "_prefabPath": "Step" }]
            """);
        world.Create();
        // Creating again replaces the earlier tiles, so there is still one child below the world.
        world.Create();
        Assert.Equal(1, world.Transform.ChildCount);
        var quads = world.SceneObject.GetComponentsInChildren<SetQuad>();
        // Two tiles of size 3 are laid out from half the map's width to the left: (0 - 1) * 3 = -3
        // and (1 - 1) * 3 = 0.
        Assert.Equal([-3, 0], quads.Select(static quad => quad.Transform.Position.X));
        Assert.Equal("Tiles[1, 0] // Water_Sea", quads[1].SceneObject.Name);
    }

    [Fact]
    public void A_neighbour_with_a_lower_priority_runs_over_a_tile()
    {
        var mesh = new Mesh { Vertices = [new(-0.5f, 0, -0.5f), new(-0.5f, 0, 0.5f), new(0.5f, 0, 0.5f)], Triangles = [[0, 1, 2]] };
        var (sand, lava) = (NewQuad(SetQuad.eTerrainTypes.Sand_Dry, 2), NewQuad(SetQuad.eTerrainTypes.Lava_Dino, 1));
        // Only the sand is told of its neighbour. The lava has the lower priority number and so
        // runs over the sand, while the lava itself has nothing to blend.
        sand.SetNeighbour(lava, SetQuad.eNeighbourType.RIGHT);
        sand.UpdateMesh(updateNeighbours: true);
        Assert.Equal(0.65625f, sand.Mesh.GetTexCoords(0)[0].Z);
        Assert.Equal(new Vector4(0, 0, 0, 0.28125f), sand.Mesh.GetTexCoords(1)[2]);
        Assert.True(sand.GetBlendRotation(out var rotation, 0));
        // For a neighbour on the right the blend is turned by a quarter, in radians and with a
        // negative sign.
        Assert.Equal(-MathF.PI / 2, rotation);
        Assert.False(lava.GetBlendRotation(out _, 0));
        // Both quads were given this same mesh. It must stay without texture coordinates, because
        // they go into the mesh of the quad; otherwise one tile would change all others that share
        // it.
        Assert.Empty(mesh.GetTexCoords(0));

        SetQuad NewQuad(SetQuad.eTerrainTypes type, int priority)
        {
            var made = new SceneObject("Quad");
            made.AddComponent<MeshRenderer>().Mesh = mesh;
            var quad = made.AddComponent<SetQuad>();
            quad.SetTerrainType(type, priority);
            return quad;
        }
    }

    [Fact]
    public void Ground_can_be_made_by_rules()
    {
        // The rule turns the edge of the 6 by 6 map to grass and leaves a lake of 4 by 4 tiles in
        // the middle.
        Write("Lake.asset.json", """{ "type": "Generic_WorldDefinitionAsset", "_data": { "_defaultTileType": "Water_Sea", "_dimensions": [6, 6], "_mutators": [{ "type": "Replace", "_ifType": "Water_Sea", "_changeToType": "Grass_Tall", "_isEdge": true }] } }""");
        Write("Isle.asset.json", """
            {
              "type": "Landscape", "Size": [40, 40], "Waves": 0,
              "Features": [{ "type": "TilesFeature", "Size": 4, "Outside": "Grass_Tall", "Map": { "type": "WorldTileMap", "_definition": "Lake" }, "Kinds": { "Kinds": [{ "Name": "Grass_Tall" }, { "Name": "Water_Sea", "Height": -2 }] } }]
            }
            """);
        var land = Resources.Load<Landscape>("Isle")!;
        // Six tiles of size 4 make a map 24 wide. The middle lies in the water at -2, and 18 is
        // beyond the map, where the outside kind, grass without a height, gives 0.
        Assert.Equal((-2, 0), (land.HeightAt(default), land.HeightAt(new Vector2(18, 0))));
    }

    /// <summary>
    /// Takes the members of the definition without their outer braces, writes them as an asset and
    /// sets up a world with it. No tiles exist yet: the caller has to use LayTiles or Create before
    /// it reads or changes Tiles.
    /// </summary>
    private World Read(string data)
    {
        var name = $"World{_count++}";
        Write($"{name}.asset.json", $$"""{ "type": "Generic_WorldDefinitionAsset", "_data": { {{data}} } }""");
        var world = new SceneObject(name).AddComponent<World>();
        world.Setup(Resources.Load<WorldDefinitionAsset>(name));
        return world;
    }

    /// <summary>
    /// Rows are reversed so that the highest y comes first, as in the maps given to the tests.
    /// Types are joined without a gap, so a column matches a character only while type names have
    /// one letter.
    /// </summary>
    private static string Draw(World world)
        => string.Join('/', Enumerable.Range(0, world.Tiles.GetLength(1)).Reverse().Select(y => string.Concat(Enumerable.Range(0, world.Tiles.GetLength(0)).Select(x => world.Tiles[x, y].Type))));
}
