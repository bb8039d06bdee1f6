using Engine;
using Engine.Assets;
using Engine.Land;
using Engine.Objects;

namespace Tiles;

/// <summary>A map for soft ground that was drawn in the Tiled editor.</summary>
public sealed class TiledTileMap : TileMap
{
    [Authored]
    private TextAsset _map;

    private TileData[,] _tiles = new TileData[0, 0];

    public override int Width => _tiles.GetLength(0);

    public override int Depth => _tiles.GetLength(1);

    public override void Prepare()
    {
        if (_map is null)
        {
            EngineLog.Warning($"The map {AssetName} has no file.", this);
            return;
        }
        // Only reads the map, so it needs no scene object.
        var reader = new TerrainBuilder();
        reader.Setup(_map);
        reader.ParseJson();
        _tiles = reader.TileMap;
    }

    public override string KindAt(int x, int y) => _tiles[x, y].TopTerrainType.ToString();

    public override int HeightAt(int x, int y) => _tiles[x, y].Elevation;
}
