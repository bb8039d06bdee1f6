/*
 * Carries the authored values from which a World is set up, with lookups that turn a name or a
 * colour into a definition. A WorldDefinitionAsset holds an instance, and WorldTileMap passes that
 * asset to World.Setup before it lays the tiles. The lookups scan the lists from the front at each
 * call, so list order decides between entries that match alike. A lookup without a match gives
 * null, which callers must handle.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>The sources of a world of tiles: two pictures, or rules that run one after the other.</summary>
[Serializable]
public class WorldDefinition
{
    [Authored]
    private string _defaultTileType;

    [Authored]
    private string _defaultWallType;

    [Authored]
    private Vector2Int _dimensions = new(1, 1);

    [Authored]
    private string _heightMapPath;

    [Authored]
    private float _heightMapScale = 1;

    [Authored]
    private bool _isCollidable;

    [Authored]
    private List<Mutator> _mutators = [];

    [Authored]
    private int _seed;

    [Authored]
    private List<TileDefinition> _tileDefinitions = [];

    [Authored]
    private string _tileMapPath;

    [Authored]
    private float _tileSize = 1;

    [Authored]
    private List<WallDefinition> _wallDefinitions = [];

    /// <summary>The type of all tiles before the first rule.</summary>
    public string DefaultTileType { get => _defaultTileType; set => _defaultTileType = value; }

    public string DefaultWallType { get => _defaultWallType; set => _defaultWallType = value; }

    public Vector2Int Dimensions { get => _dimensions; set => _dimensions = value; }

    public string HeightMapPath { get => _heightMapPath; set => _heightMapPath = value; }

    /// <summary>The height, in tile levels, where the height map is opaque.</summary>
    public float HeightMapScale { get => _heightMapScale; set => _heightMapScale = value; }

    public bool IsCollidable { get => _isCollidable; set => _isCollidable = value; }

    /// <summary>The rules, unless there is a picture of the tiles.</summary>
    public List<Mutator> Mutators { get => _mutators; set => _mutators = value; }

    /// <summary>The same seed gives the same world.</summary>
    public int Seed { get => _seed; set => _seed = value; }

    public List<TileDefinition> TileDefinitions { get => _tileDefinitions; set => _tileDefinitions = value; }

    public string TileMapPath { get => _tileMapPath; set => _tileMapPath = value; }

    /// <summary>In metres.</summary>
    public float TileSize { get => _tileSize; set => _tileSize = value; }

    public List<WallDefinition> WallDefinitions { get => _wallDefinitions; set => _wallDefinitions = value; }

    public TileDefinition GetTileDefinitionByName(string type)
    {
        // A null name must stop here: it would equal the missing name of an unnamed definition,
        // and Find would return that one as a match.
        ArgumentNullException.ThrowIfNull(type);
        return TileDefinitions.Find(definition => string.Equals(definition?.Name, type, StringComparison.OrdinalIgnoreCase));
    }

    public WallDefinition GetWallDefinitionByName(string type)
    {
        // As for tiles, null would match an entry without a name.
        ArgumentNullException.ThrowIfNull(type);
        return WallDefinitions.Find(definition => string.Equals(definition?.Name, type, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Leaves room for rounding only. Alpha counts too, so the same red, green and blue with
    /// another alpha is no match.
    /// </summary>
    public TileDefinition GetTileDefinitionByColor(Color color)
        => TileDefinitions.Find(definition => definition is not null && IsApproximatelyEqual(definition.Color, color));

    /// <summary>Pictures lose a little when they are saved. The first that is near wins.</summary>
    public TileDefinition GetApproximateTileByColor(Color color)
        => TileDefinitions.Find(definition => definition is not null && IsNearColor(definition.Color, color, 0.016f));

    public static bool IsApproximatelyEqual(Color a, Color b)
    {
        return AreEqual(a.R, b.R) && AreEqual(a.G, b.G) && AreEqual(a.B, b.B) && AreEqual(a.A, b.A);

        // The tolerance is a millionth of the larger magnitude: 0.5 and 0.5000004 differ by
        // 0.0000004, which is under 0.0000005, so they are equal. For two zeros that product is 0,
        // and only the floor of eight float.Epsilon lets them pass the strict comparison.
        static bool AreEqual(float a, float b) => MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
    }

    /// <summary>
    /// The tolerance is absolute, inclusive and applied to each channel alone. With channels from 0
    /// to 1, 0.016 admits four steps of 1/255 (0.0157) but not five (0.0196).
    /// </summary>
    public static bool IsNearColor(Color a, Color b, float tolerance)
        => MathF.Abs(a.R - b.R) <= tolerance && MathF.Abs(a.G - b.G) <= tolerance && MathF.Abs(a.B - b.B) <= tolerance && MathF.Abs(a.A - b.A) <= tolerance;
}
