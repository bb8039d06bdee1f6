using Engine;
using Engine.Land;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A map for ground that a <see cref="WorldDefinition"/> draws: by rules, or from a picture.</summary>
public sealed class WorldTileMap : TileMap
{
    [Authored]
    private WorldDefinitionAsset _definition;

    private Tile[,] _tiles = new Tile[0, 0];

    public override int Width => _tiles.GetLength(0);

    public override int Depth => _tiles.GetLength(1);

    public override void Prepare()
    {
        if (!Alive(_definition))
        {
            EngineLog.Warning($"The map {AssetName} has no definition.", this);
            return;
        }
        // This world is only computed: it has no objects.
        var world = new World();
        world.Setup(_definition);
        world.LayTiles();
        _tiles = world.Tiles;
    }

    public override string KindAt(int x, int y) => _tiles[x, y].Type is { Length: > 0 } type ? type : null;

    public override int HeightAt(int x, int y) => _tiles[x, y].Height;
}
