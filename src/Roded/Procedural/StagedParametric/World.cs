/*
 * Turns a definition into a grid of tiles, the walls between their levels, and the scene objects
 * for both. Create goes through it in order: LayTiles settles types and heights, CreateWalls
 * compares the heights, and the objects are made last, with the walls as children of their tiles.
 * Types come from a picture or, without one, from the mutators. These work on this world's Tiles,
 * HasPassedAllTests and random numbers, so LayTiles makes both arrays before Generate runs.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Roded.Procedural.StagedParametric;

/// <summary>
/// A world of tiles, made from pictures or by rules. A tile is addressed by x, which goes east, and y, which goes north;
/// so do the pixels of its pictures.
/// </summary>
public class World : SceneComponent
{
    /// <summary>
    /// CreateTileObjects finds the objects of an earlier run by this name, to remove them.
    /// </summary>
    private const string Root = "Root";

    [Authored]
    private WorldDefinitionAsset _definition;

    /// <summary>
    /// LayTiles makes it anew in the size of the world, with nothing passed yet.
    /// </summary>
    private bool[,] _hasPassedAllTests;
    private Tile[,] _tiles;
    /// <summary>
    /// An empty place means no wall. Only Create fills it; LayTiles alone leaves the walls of the
    /// last run.
    /// </summary>
    private Wall[,,,] _walls;

    // A generator of its own, so that the same world comes out each time, and no other random numbers change.
    private Random _random = new(0);

    /// <summary>
    /// The values are places in the third dimension of the walls, so they must run from 0 without
    /// gaps.
    /// </summary>
    public enum Direction2D
    {
        Up = 0,
        Right = 1,
        Down = 2,
        Left = 3,
    }

    /// <summary>
    /// Its length also sizes that third dimension.
    /// </summary>
    private static readonly Direction2D[] s_directions = Enum.GetValues<Direction2D>();

    [AliveOrNull]
    public WorldDefinition Definition => IfAlive(_definition)?.Data;

    /// <summary>For the rules: which tiles are about to change.</summary>
    public bool[,] HasPassedAllTests => _hasPassedAllTests;

    public Tile[,] Tiles => _tiles;

    /// <summary>By tile, <see cref="Direction2D"/> and layer.</summary>
    public Wall[,,,] Walls => _walls;

    internal void Setup(WorldDefinitionAsset definition) => _definition = definition;

    /// <summary>Makes all of it anew.</summary>
    public void Create()
    {
        // Without a definition, whatever was made before stays.
        if (Definition is not { } definition)
        {
            return;
        }
        CenterXZ(Transform, definition.Dimensions, definition.TileSize);
        LayTiles();
        // The most layers a wall can have. An opaque pixel of the height map gives this height, so
        // with a whole-numbered scale no pixel gives more.
        var maxHeight = (int)definition.HeightMapScale;
        _walls = CreateWalls(_tiles, definition.DefaultWallType, maxHeight);
        // The tile objects are made first, as an argument, because the walls are hung onto them.
        CreateWallObjects(definition, CreateTileObjects(definition, _tiles), _walls, Transform, maxHeight);
    }

    /// <summary>Decides the type of each tile without making objects.</summary>
    internal void LayTiles()
    {
        // Must be there; Create has checked it before.
        var definition = Definition;
        _hasPassedAllTests = new bool[definition.Dimensions.X, definition.Dimensions.Y];
        _tiles = CreateTiles(definition.Dimensions, definition.DefaultTileType);
        // A picture goes before the rules: the mutators run only if none can be loaded.
        if (Resources.Load<Texture>(definition.TileMapPath) is { } tileMap)
        {
            LoadTileTypes(definition, _tiles, tileMap);
        }
        else
        {
            Generate(definition);
        }
        if (Resources.Load<Texture>(definition.HeightMapPath) is { } heightMap)
        {
            LoadTileHeights(_tiles, heightMap, definition.HeightMapScale);
        }
        else
        {
            // The tiles then keep the height they have, which is 0 from CreateTiles.
            EngineLog.Warning("HeightMap is null", this);
        }
        // Comes after the height map, to override it. At height 0 water never has a wall of its
        // own, while higher tiles beside it get walls down to it.
        foreach (var tile in _tiles)
        {
            if (tile.Type == "Water")
            {
                tile.Height = 0;
            }
        }
    }

    /// <summary>Runs the rules.</summary>
    public void Generate(WorldDefinition worldDefinition)
    {
        ArgumentNullException.ThrowIfNull(worldDefinition);
        // Begins again from the seed, so a second run draws the same numbers as the first.
        _random = new Random(worldDefinition.Seed);
        // The order matters, since each mutator works on what those before it have left.
        foreach (var mutator in worldDefinition.Mutators)
        {
            mutator.Run(this);
        }
    }

    /// <summary>A chance for the rules, from 0 to 1, both included.</summary>
    internal float Draw() => _random.Next(1 << 24) / (float)((1 << 24) - 1);

    /// <summary>Puts its middle where its parent stands.</summary>
    public static void CenterXZ(Transform transform, Vector2Int dimensions, float tileSize = 1)
    {
        ArgumentNullException.ThrowIfNull(transform);
        // 10 by 6 tiles of size 2 give X = -10 and Z = -6. The height is kept.
        transform.LocalPosition = new Vector3(dimensions.X * -0.5f * tileSize, transform.LocalPosition.Y, dimensions.Y * -0.5f * tileSize);
    }

    public static Tile[,] CreateTiles(Vector2Int dimensions, string type)
    {
        ArgumentNullException.ThrowIfNull(type);
        var tiles = new Tile[dimensions.X, dimensions.Y];
        for (var x = 0; x < dimensions.X; x++)
        {
            for (var y = 0; y < dimensions.Y; y++)
            {
                // Each place needs an object of its own, or a change to one tile would show in
                // others.
                tiles[x, y] = new Tile { Type = type };
            }
        }
        return tiles;
    }

    public static void LoadTileTypes(WorldDefinition worldDefinition, Tile[,] tiles, Texture map)
    {
        ArgumentNullException.ThrowIfNull(worldDefinition);
        // The loops run over the picture but also index the tiles, so both must have the same
        // size.
        CheckSize(tiles, map);
        for (var y = 0; y < map.Height; y++)
        {
            for (var x = 0; x < map.Width; x++)
            {
                // Rows lie one after another: pixel (3, 2) of a map 10 wide is number 23.
                Color color = map.Pixels[y * map.Width + x];
                // For an unknown colour the tile keeps its type, and the rest is still read.
                if (worldDefinition.GetApproximateTileByColor(color) is not { } definition)
                {
                    EngineLog.Warning($"failed to get tile {color}");
                }
                else if (tiles[x, y] is { } tile)
                {
                    tile.Type = definition.Name;
                }
            }
        }
    }

    /// <param name="range">The height of an opaque pixel.</param>
    public static void LoadTileHeights(Tile[,] tiles, Texture map, float range)
    {
        CheckSize(tiles, map);
        for (var y = 0; y < map.Height; y++)
        {
            for (var x = 0; x < map.Width; x++)
            {
                // Alpha 128 with a range of 4 gives 2.008, so 2. An exact half goes to the even
                // number.
                tiles[x, y].Height = (int)MathF.Round(map.Pixels[y * map.Width + x].A / 255f * range);
            }
        }
    }

    /// <summary>Wherever a tile stands above its neighbour, or above nothing, the higher one has a wall.</summary>
    public static Wall[,,,] CreateWalls(Tile[,] tiles, string type, int maxHeight)
    {
        ArgumentNullException.ThrowIfNull(tiles);
        ArgumentOutOfRangeException.ThrowIfNegative(maxHeight);
        int width = tiles.GetLength(0), depth = tiles.GetLength(1);
        // Places that aren't filled below stay null, which readers take as no wall.
        var walls = new Wall[width, depth, s_directions.Length, maxHeight];
        for (var x = 0; x < width; x++)
        {
            for (var y = 0; y < depth; y++)
            {
                foreach (var direction in s_directions)
                {
                    var (tile, way) = (tiles[x, y], DirectionToVector(direction));
                    // The grid's y is Z in the scene, so the step along y is taken from there.
                    var (isInside, neighbor) = Find(tiles, x + (int)way.X, y + (int)way.Z);
                    // Beyond the border the floor is 0. An empty place inside counts as level with
                    // the tile, so no wall rises there.
                    var floor = isInside ? neighbor?.Height ?? tile.Height : 0;
                    // A tile of height 3 beside one of height 1 gets layers 0 and 1, and at the
                    // border 0 to 2. Beside an equal or higher tile the difference isn't positive
                    // and it gets none.
                    for (var layer = 0; layer < tile.Height - floor; layer++)
                    {
                        // The limit holds for the drop, not for the tile's height: 5 beside 4
                        // needs only one layer.
                        if (layer >= maxHeight)
                        {
                            throw new ArgumentOutOfRangeException(nameof(maxHeight), $"a tile is {tile.Height} high");
                        }
                        // The layers of one side differ only in Height. At the border FloorType is
                        // null, so a rule that names a floor type doesn't fit there.
                        walls[x, y, (int)direction, layer] = new Wall { CeilingHeight = tile.Height, CeilingType = tile.Type, FloorHeight = floor, FloorType = neighbor?.Type, Type = type, Height = layer };
                    }
                }
            }
        }
        return walls;
    }

    public SceneObject[,] CreateTileObjects(WorldDefinition worldDefinition, Tile[,] tiles)
    {
        ArgumentNullException.ThrowIfNull(worldDefinition);
        ArgumentNullException.ThrowIfNull(tiles);
        // Without this a second run would put a new world into the old one. The walls go too, as
        // they hang on the tiles.
        if (Transform.Find(Root) is { } before)
        {
            DestroyNow(before.SceneObject);
        }
        var root = new SceneObject(Root, Transform);
        // Separate from the generator of the rules, so the looks don't depend on how much those
        // have drawn. Numbers are taken in the order of the loops below; another order would give
        // other looks.
        var random = new Random(worldDefinition.Seed);
        var objects = new SceneObject[tiles.GetLength(0), tiles.GetLength(1)];
        var quads = new List<(SetQuad Quad, int X, int Y)>();
        for (var y = 0; y < objects.GetLength(1); y++)
        {
            for (var x = 0; x < objects.GetLength(0); x++)
            {
                // The place stays null in the result, which the search for neighbours and the
                // walls both pass over.
                if (tiles[x, y] is not { } tile || worldDefinition.GetTileDefinitionByName(tile.Type) is not { } definition)
                {
                    continue;
                }
                // A rule that fits decides look and turn. Only otherwise is a variant drawn, with
                // a rotation of 0.
                var path = definition.GetPrefabPath(GetNeighborsMasks(tiles, x, y), out var rotation) ?? definition.GetRandomVariantPrefabPath(random);
                var made = objects[x, y] = Make(path, root.Transform);
                made.Name = $"Tiles[{x}, {y}] // {tile.Type}";
                // Tile (2, 3) at height 1 with a size of 2 stands at (4, 2, 6).
                made.Transform.SetLocalPose(new Vector3(x, tile.Height, y) * worldDefinition.TileSize, Quaternion.FromEuler(0, rotation, 0));
                made.Transform.LocalScale = Vector3.One * worldDefinition.TileSize;
                if (worldDefinition.IsCollidable)
                {
                    foreach (var renderer in made.GetComponentsInChildren<MeshRenderer>())
                    {
                        renderer.SceneObject.AddComponent<MeshCollider>().Mesh = renderer.Mesh;
                    }
                }
                if (made.GetComponentInChildren<SetQuad>() is { } quad)
                {
                    AssignTerrainTypeByName(quad, definition);
                    quads.Add((quad, x, y));
                }
            }
        }
        // The neighbours can only be found when all tiles are there.
        foreach (var (quad, x, y) in quads)
        {
            TryAssignNeighborTiles(quad, objects, x, y);
        }
        // SetNeighbour also links the other quad back, but refreshes only the one it is called on.
        // This pass brings the lists of all quads up to date once the links are complete, and
        // reaches those without neighbours.
        foreach (var (quad, _, _) in quads)
        {
            quad.SetUVs();
        }
        return objects;
    }

    public static void CreateWallObjects(WorldDefinition worldDefinition, SceneObject[,] tileObjects, Wall[,,,] walls, Transform worldTransform, int maxHeight)
    {
        ArgumentNullException.ThrowIfNull(worldDefinition);
        ArgumentNullException.ThrowIfNull(tileObjects);
        ArgumentNullException.ThrowIfNull(walls);
        ArgumentOutOfRangeException.ThrowIfNegative(maxHeight);
        for (var x = 0; x < tileObjects.GetLength(0); x++)
        {
            for (var y = 0; y < tileObjects.GetLength(1); y++)
            {
                foreach (var direction in s_directions)
                {
                    // Layers are filled from 0 upwards, so an empty lowest one means no wall on
                    // this side. The height is tested first because with 0 layers there is no
                    // place to look at.
                    if (maxHeight == 0 || !Alive(tileObjects[x, y]) || walls[x, y, (int)direction, 0] is not { } lowest)
                    {
                        continue;
                    }
                    // Half a tile leads from its middle to the edge.
                    var (tile, way) = (tileObjects[x, y].Transform, DirectionToVector(direction) * (worldDefinition.TileSize * 0.5f));
                    var wall = new SceneObject($"Wall[{x}, {y}, {direction}]", tile);
                    // Starts at the height of the world, not of the tile, since the layers below
                    // add the floor's height themselves.
                    wall.Transform.SetPose(new Vector3(tile.Position.X, worldTransform.Position.Y, tile.Position.Z) + way, GetWallRotation(direction));
                    if (worldDefinition.GetWallDefinitionByName(lowest.Type) is not { } definition)
                    {
                        continue;
                    }
                    // CreateWalls gives the layers of a side the same types, so the lowest can
                    // answer for the whole stack.
                    var path = definition.GetPrefabPath(lowest);
                    for (var layer = 0; layer < maxHeight && walls[x, y, (int)direction, layer] is not null; layer++)
                    {
                        var made = Make(path, wall.Transform);
                        made.Name = $"{wall.Name}[{layer}]";
                        // With a floor at 1, layers 0 and 1 have their middles at 1.5 and 2.5.
                        made.Transform.LocalPosition = new Vector3(0, layer + 0.5f + lowest.FloorHeight, 0);
                    }
                }
            }
        }
    }

    [AliveOrNull]
    public Texture CreateTileMapTexture() => Definition is { } definition ? CreateTileMapTexture(definition, Tiles) : null;

    /// <summary>The map from which the same tiles would be made.</summary>
    public static Texture CreateTileMapTexture(WorldDefinition worldDefinition, Tile[,] tiles)
    {
        ArgumentNullException.ThrowIfNull(worldDefinition);
        ArgumentNullException.ThrowIfNull(tiles);
        var colors = new Dictionary<string, Color32>();
        foreach (var definition in worldDefinition.TileDefinitions)
        {
            if (definition is not null)
            {
                // Two definitions of the same name make this throw.
                colors.Add(definition.Name, definition.Color);
            }
        }
        var map = new Texture(worldDefinition.Dimensions.X, worldDefinition.Dimensions.Y, "TileMap") { Filter = TextureFilter.Point };
        for (var i = 0; i < map.Pixels.Length; i++)
        {
            // Undoes the row order of LoadTileTypes: in a map 10 wide, pixel 23 is tile (3, 2). A
            // type without a definition throws here.
            map.Pixels[i] = colors[tiles[i % map.Width, i / map.Width].Type];
        }
        map.MarkChanged();
        return map;
    }

    public static Vector3 DirectionToVector(Direction2D direction) => direction switch
    {
        Direction2D.Up => new Vector3(0, 0, 1),
        Direction2D.Right => new Vector3(1, 0, 0),
        Direction2D.Down => new Vector3(0, 0, -1),
        Direction2D.Left => new Vector3(-1, 0, 0),
        _ => Vector3.Zero,
    };

    /// <summary>
    /// Down is the side for which a wall needs no turn; it falls under the last case.
    /// </summary>
    public static Quaternion GetWallRotation(Direction2D direction) => direction switch
    {
        Direction2D.Up => Quaternion.FromEuler(0, 180, 0),
        Direction2D.Right => Quaternion.FromEuler(0, -90, 0),
        Direction2D.Left => Quaternion.FromEuler(0, 90, 0),
        _ => Quaternion.Identity,
    };

    /// <summary>Where tiles of a type lie round another, as <see cref="TileRule"/> reads it.</summary>
    public static string GetNeighborsMask(Tile[,] tiles, string neighborType, int x, int y)
    {
        Check(tiles, x, y);
        // The second test matters if the type asked for is null: a place without a tile would
        // otherwise match it.
        return Mask(x, y, (i, j) => Find(tiles, i, j).Tile?.Type == neighborType && Find(tiles, i, j).Tile is not null);
    }

    /// <summary>The masks of all types of neighbours.</summary>
    public static Dictionary<string, string> GetNeighborsMasks(Tile[,] tiles, int x, int y)
    {
        Check(tiles, x, y);
        return Masks(x, y, (i, j) => Find(tiles, i, j).Tile?.Type, type => GetNeighborsMask(tiles, type, x, y));
    }

    /// <param name="walls">The walls by the place of their tile and its side.</param>
    public static string GetNeighborsMask(Wall[,,] walls, string neighborType, int x, int y, int side)
    {
        ArgumentNullException.ThrowIfNull(walls);
        // Compares walls on the same side of the tiles around, not the other sides of this tile.
        return Mask(x, y, (i, j) => WallAt(walls, i, j, side) is { } wall && wall.Type == neighborType);
    }

    public static Dictionary<string, string> GetNeighborsMasks(Wall[,,] walls, int x, int y, int side)
    {
        ArgumentNullException.ThrowIfNull(walls);
        return Masks(x, y, (i, j) => WallAt(walls, i, j, side)?.Type, type => GetNeighborsMask(walls, type, x, y, side));
    }

    /// <summary>
    /// The name must be spelled like a member of eTerrainTypes, or the first terrain is taken. The
    /// priority stays as the quad has it.
    /// </summary>
    public static void AssignTerrainTypeByName(SetQuad quad, TileDefinition definition)
        => quad.SetTerrainType(SetQuad.GetTerrainTypeFromString(definition.Name), quad.TerrainPriority);

    /// <summary>Neighbours on another level are none.</summary>
    public static void TryAssignNeighborTiles(SetQuad quad, SceneObject[,] tileObjects, int x, int y)
    {
        foreach (var (side, i, j) in (ReadOnlySpan<(SetQuad.eNeighbourType, int, int)>)
            [(SetQuad.eNeighbourType.RIGHT, x + 1, y), (SetQuad.eNeighbourType.LEFT, x - 1, y), (SetQuad.eNeighbourType.TOP, x, y + 1), (SetQuad.eNeighbourType.BOTTOM, x, y - 1)])
        {
            // Heights can be compared exactly, as tiles of one level get theirs from the same
            // calculation.
            if (i >= 0 && j >= 0 && i < tileObjects.GetLength(0) && j < tileObjects.GetLength(1) && tileObjects[i, j] is { } neighbor && Alive(neighbor)
                && neighbor.Transform.Position.Y == quad.Transform.Position.Y && neighbor.GetComponentInChildren<SetQuad>() is { } other)
            {
                // Links both quads, so a pair is set twice, from either end, with the same result.
                quad.SetNeighbour(other, side);
            }
        }
    }

    /// <summary>
    /// A path that leads to nothing stops the making of the world, rather than leaving a hole.
    /// </summary>
    private static SceneObject Make(string path, Transform parent)
        => Instantiate(Resources.Load<SceneObject>(path) ?? throw new InvalidOperationException($"There is no tile or wall \"{path}\"."), parent);

    /// <summary>
    /// The flag tells a place outside from an empty one inside, which CreateWalls treats
    /// differently.
    /// </summary>
    private static (bool IsInside, Tile Tile) Find(Tile[,] tiles, int x, int y)
        => x >= 0 && y >= 0 && x < tiles.GetLength(0) && y < tiles.GetLength(1) ? (true, tiles[x, y]) : (false, null);

    /// <summary>
    /// Only the place is checked; the side must exist in the array.
    /// </summary>
    private static Wall WallAt(Wall[,,] walls, int x, int y, int side)
        => x >= 0 && y >= 0 && x < walls.GetLength(0) && y < walls.GetLength(1) ? walls[x, y, side] : null;

    private static void Check(Tile[,] tiles, int x, int y)
    {
        ArgumentNullException.ThrowIfNull(tiles);
        ArgumentOutOfRangeException.ThrowIfNegative(x);
        ArgumentOutOfRangeException.ThrowIfNegative(y);
    }

    /// <summary>
    /// Makes sure that each pixel has its tile and each tile its pixel.
    /// </summary>
    private static void CheckSize(Tile[,] tiles, Texture map)
    {
        ArgumentNullException.ThrowIfNull(tiles);
        ArgumentNullException.ThrowIfNull(map);
        if (map.Width != tiles.GetLength(0) || map.Height != tiles.GetLength(1))
        {
            throw new ArgumentException("The number of tiles along the axis do not match the dimension of the texture");
        }
    }

    private static string Mask(int x, int y, Func<int, int, bool> isThere)
    {
        Span<char> mask = stackalloc char[8];
        var place = 0;
        // Written from the upper left, and since y goes north, the upper row is y + 1. A match
        // only to the north gives 01000000, one only to the east 00001000.
        for (var j = y + 1; j >= y - 1; j--)
        {
            for (var i = x - 1; i <= x + 1; i++)
            {
                // Leaving out the middle makes it exactly 8 places, as many as the buffer holds.
                if (i != x || j != y)
                {
                    mask[place++] = isThere(i, j) ? '1' : '0';
                }
            }
        }
        return new string(mask);
    }

    private static Dictionary<string, string> Masks(int x, int y, Func<int, int, string> typeAt, Func<string, string> mask)
    {
        var masks = new Dictionary<string, string>();
        for (var i = x - 1; i <= x + 1; i++)
        {
            for (var j = y - 1; j <= y + 1; j++)
            {
                // Places without a type are left out, and a type that occurs several times has its
                // mask made only once, since that covers all 8 places.
                if ((i != x || j != y) && typeAt(i, j) is { } type && !masks.ContainsKey(type))
                {
                    masks[type] = mask(type);
                }
            }
        }
        return masks;
    }
}
