/*
 * Makes a pattern in two steps: GenerateGrid settles one tile for each cell, then
 * SetupObjectsOnGrid places the looks of those tiles under the anchor. A cell begins with the
 * tiles that fit at its place, kept as flags in m_Grid. SetTile settles a cell, counts it towards
 * the limits and narrows the cells around it, which may settle some of them in turn; Choose picks
 * by chance for those still open. The grids and amounts are the state of one run, so the helpers
 * that read m_Grid work only inside GenerateGrid.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using static ZARQ.PatternGeneration.TileObject;

namespace ZARQ.PatternGeneration;

/// <summary>
/// Fills lanes with things by chance. Cell by cell it chooses a tile that the neighbours allow, and each choice limits the
/// neighbours in turn. In this way the parts of large things come to lie side by side.
/// </summary>
public sealed class PatternGenerator : SceneComponent
{
    /// <summary>
    /// Looked for inside the names of the tiles, so renaming a tile can change how it is counted.
    /// COLLECTABLE also finds COLLECTABLES_RAMP_1X3_UP, and OBSTACLE also finds
    /// RAMP_OBSTACLE_3X2_LEFT_UP.
    /// </summary>
    private const string Collectable = "COLLECTABLE", Ramp = "RAMP", Obstacle = "OBSTACLE";

    /// <summary>Lanes and rows.</summary>
    [Authored]
    private Vector2Int m_GridSize;

    [Authored]
    private TileObject m_TileData;

    /// <summary>The limits are chosen by chance for each pattern, from the ranges below.</summary>
    [Authored]
    private bool m_UseRangeLimits;

    /// <summary>The highest number of things; below 1 there is no limit.</summary>
    [Authored]
    private int m_ObstaclesLimitPerGrid = -1;

    /// <inheritdoc cref="m_ObstaclesLimitPerGrid"/>
    [Authored]
    private int m_CollectablesLimitPerGrid = -1;

    /// <inheritdoc cref="m_ObstaclesLimitPerGrid"/>
    [Authored]
    private int m_RampLimitPerGrid = -1;

    /// <summary>The upper end is never reached.</summary>
    [Authored]
    private MinMaxInt m_ObstaclesPerGrid = new(1, 3);

    /// <inheritdoc cref="m_ObstaclesPerGrid"/>
    [Authored]
    private MinMaxInt m_CollectablesPerGrid = new(2, 3);

    /// <inheritdoc cref="m_ObstaclesPerGrid"/>
    [Authored]
    private MinMaxInt m_RampsPerGrid = new(1, 2);

    [Authored]
    private Vector3 m_VisualPositionOffset;

    /// <summary>Metres from lane to lane and from row to row.</summary>
    [Authored]
    private Vector2 m_TileSize = Vector2.One;

    /// <summary>For developers: each pattern is just the test prefab.</summary>
    [Authored]
    private bool m_TestPatternPrefab;

    [Authored]
    private SceneObject m_TestPrefab;

    // A part of a large thing counts as a fraction.
    private float m_CurrentObstaclesAmount;
    private float m_CurrentCollectablesAmount;
    private float m_CurrentRampAmount;

    // The tiles that are still possible in each cell, and whether the cell is settled.
    private eTileType[,] m_Grid;
    private bool[,] m_GridControl;

    public Vector2Int GridSize { set => m_GridSize = value; }

    public Vector2 TileSize { set => m_TileSize = value; }

    private int Columns => m_GridSize.X;

    private int Rows => m_GridSize.Y;

    /// <param name="onVisualSpawned">Called for each thing that is made.</param>
    public void GeneratePattern(Transform visualsAnchor, Action<SceneObject> onVisualSpawned)
    {
        if (!Alive(visualsAnchor))
        {
            return;
        }
        // The test prefab stands for the whole pattern, so no grid is made and the callback comes
        // once.
        if (m_TestPatternPrefab && Alive(m_TestPrefab))
        {
            onVisualSpawned?.Invoke(Instantiate(m_TestPrefab, visualsAnchor));
            return;
        }
        SetupObjectsOnGrid(GenerateGrid(), visualsAnchor, onVisualSpawned);
    }

    /// <summary>The tile in each lane and row.</summary>
    internal eTileType[,] GenerateGrid()
    {
        (m_CurrentObstaclesAmount, m_CurrentCollectablesAmount, m_CurrentRampAmount) = (0, 0, 0);
        if (m_UseRangeLimits)
        {
            // These overwrite the authored limits. With the default ranges the limit is 1 or 2 for
            // obstacles, 2 for collectables and 1 for ramps.
            m_ObstaclesLimitPerGrid = SharedRandom.Range(m_ObstaclesPerGrid.Min, m_ObstaclesPerGrid.Max);
            m_CollectablesLimitPerGrid = SharedRandom.Range(m_CollectablesPerGrid.Min, m_CollectablesPerGrid.Max);
            m_RampLimitPerGrid = SharedRandom.Range(m_RampsPerGrid.Min, m_RampsPerGrid.Max);
        }
        InitGrid();
        SetupTilesOnGrid();
        // Kept in a local, because the fields are cleared before the grid is handed over.
        var grid = m_Grid;
        (m_Grid, m_GridControl) = (null, null);
        return grid;
    }

    // Where the cell lies that an entry of a tile's list speaks of.
    private static (int X, int Y) OffsetOf(int entry) => (entry % ADJECENT_AMOUNT - 1, 1 - entry / ADJECENT_AMOUNT);

    /// <summary>
    /// Count gives -1 for NONE, so a cell without any option left is not taken for a settled one.
    /// </summary>
    private static bool IsSingle(eTileType type) => TileFlagsHelper.Count(type) == 1;

    // A mask of NONE or ALL allows every tile.
    private static eTileType FilterAdjacentToCurrentValid(eTileType current, eTileType mask) => mask is eTileType.NONE or eTileType.ALL ? current : current & mask;

    /// <summary>
    /// Compares with the name of the enum value, and case matters. It expects a single tile: a set
    /// of flags is written as a list of names, and one fitting name among them would be enough.
    /// </summary>
    private static bool Has(eTileType type, params ReadOnlySpan<string> parts)
    {
        var name = type.ToString();
        foreach (var part in parts)
        {
            if (name.Contains(part, StringComparison.Ordinal))
            {
                return true;
            }
        }
        return false;
    }

    private bool IsInside(int x, int y) => x >= 0 && y >= 0 && x < Columns && y < Rows;

    // Large things must not stick out at the edges.
    private void InitGrid()
    {
        (m_Grid, m_GridControl) = (new eTileType[Columns, Rows], new bool[Columns, Rows]);
        for (var column = 0; column < Columns; column++)
        {
            for (var row = 0; row < Rows; row++)
            {
                foreach (var type in TileFlagsHelper.Singles)
                {
                    // In lane 0 a wide thing can only show its LEFT part and in the last lane only
                    // its RIGHT; a long one can only show BOTTOM in row 0 and UP in the last row.
                    // The base tile and 1X1 things fit everywhere, so no cell starts empty.
                    var sticksOut = (column == 0 && Has(type, "RIGHT", "MIDDLE")) || (column == Columns - 1 && Has(type, "LEFT", "MIDDLE"))
                        || (row == 0 && Has(type, "UP", "CENTER")) || (row == Rows - 1 && Has(type, "BOTTOM", "CENTER"));
                    if (!sticksOut)
                    {
                        TileFlagsHelper.Set(ref m_Grid[column, row], type);
                    }
                }
            }
        }
    }

    /// <summary>
    /// Settles the first and the last row as base tiles before anything is chosen, so that they
    /// already limit the rows between them. It needs at least one row, and with one or two there is
    /// nothing left to choose.
    /// </summary>
    private void SetupTilesOnGrid()
    {
        for (var column = 0; column < Columns; column++)
        {
            SetTile(column, 0, eTileType.BASE_TILE);
            SetTile(column, Rows - 1, eTileType.BASE_TILE);
        }
        for (var row = 1; row < Rows - 1; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                // An earlier choice may have settled this cell through UpdateTileOptions. Choosing
                // again could tear a large thing apart and would count the cell twice.
                if (!IsSingle(m_Grid[column, row]))
                {
                    SetTile(column, row, Choose(column, row));
                }
            }
        }
    }

    private void SetupObjectsOnGrid(eTileType[,] grid, Transform visualsAnchor, Action<SceneObject> onVisualSpawned)
    {
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                // A tile without a look stays empty and brings no callback.
                if (m_TileData.GetTileVisual(grid[column, row]) is { } look)
                {
                    var thing = Instantiate(look, visualsAnchor);
                    // Relative to the anchor: with tiles of 2 by 5, lane 2 and row 3 give (4, 0,
                    // 15) before the offset. The callback comes afterwards and finds the thing in
                    // its place.
                    thing.Transform.LocalPosition = new Vector3(m_TileSize.X * column, 0, m_TileSize.Y * row) + m_VisualPositionOffset;
                    onVisualSpawned?.Invoke(thing);
                }
            }
        }
    }

    private eTileType Choose(int x, int y)
    {
        var options = TileFlagsHelper.GetValues(GetOptionsFromAdjacentTiles(x, y));
        if (options.Count == 0)
        {
            EngineLog.Error(string.Format("There was no valid option for Grid Cell {0}, {1}. Defaulting to base tile", x, y));
            return eTileType.BASE_TILE;
        }
        return ValidateTileToBeUsed(x, y, options);
    }

    private eTileType GetOptionsFromAdjacentTiles(int x, int y)
    {
        var options = eTileType.ALL;
        for (var dy = -1; dy <= 1; dy++)
        {
            for (var dx = 1; dx >= -1; dx--)
            {
                // The entry is counted from the neighbour's side and mirrors OffsetOf. For dx = 1
                // and dy = -1 it is 0, and OffsetOf(0) is (-1, 1), which leads from that neighbour
                // back to this cell. The middle, entry 4, adds no limit, because Choose is only
                // asked about cells that are not settled.
                options = FilterAdjacentToCurrentValid(options, GetAdjacent(x + dx, y + dy, (1 + dy) * ADJECENT_AMOUNT + (1 - dx)));
            }
        }
        return FilterAdjacentToCurrentValid(options, m_Grid[x, y]);
    }

    // Only neighbours that are settled limit a cell.
    private eTileType GetAdjacent(int x, int y, int entry)
        => IsInside(x, y) && IsSingle(m_Grid[x, y]) && m_TileData.GetAdjacentsForTile(m_Grid[x, y]) is { } around && entry < around.Count ? around[entry] : eTileType.NONE;

    private eTileType ValidateTileToBeUsed(int x, int y, List<eTileType> options)
    {
        // A sole option is taken without a look at the limits or the neighbours.
        if (options.Count == 1)
        {
            return options[0];
        }
        options.RemoveAll(type => IsFull(m_CollectablesLimitPerGrid, m_CurrentCollectablesAmount) && Has(type, Collectable));
        // Collectables on a ramp are spared here because SetTile counts them as collectables only.
        // A ramp with an obstacle falls under this limit and under the next one.
        options.RemoveAll(type => IsFull(m_RampLimitPerGrid, m_CurrentRampAmount) && Has(type, Ramp) && !Has(type, Collectable));
        options.RemoveAll(type => IsFull(m_ObstaclesLimitPerGrid, m_CurrentObstaclesAmount) && Has(type, Obstacle));
        if (options.Count == 0)
        {
            EngineLog.Error("No valid options because of obstacle,collectible,ramp limit");
            return eTileType.BASE_TILE;
        }
        // Tries the options in random order until one fits everything that its list asks of the
        // neighbours; a tile without a list fits at once. Each failure takes one option away, so
        // the loop ends, at worst with the base tile.
        while (options.Count > 0)
        {
            var chosen = options[SharedRandom.Range(0, options.Count)];
            var around = m_TileData.GetAdjacentsForTile(chosen) ?? [];
            if (Enumerable.Range(0, around.Count).All(entry => CheckAdjacent(x + OffsetOf(entry).X, y + OffsetOf(entry).Y, around[entry])))
            {
                return chosen;
            }
            options.Remove(chosen);
        }
        return eTileType.BASE_TILE;

        static bool IsFull(int limit, float amount) => limit > 0 && amount >= limit;
    }

    // Whether a neighbour could become the part that is asked for.
    private bool CheckAdjacent(int x, int y, eTileType wanted)
        => !IsSingle(wanted) || (IsInside(x, y)
            ? (wanted == eTileType.BASE_TILE && IsSingle(m_Grid[x, y])) || TileFlagsHelper.IsSet(m_Grid[x, y], wanted)
            : wanted == eTileType.BASE_TILE);

    /// <summary>
    /// The cell is marked as settled before its neighbours are touched. UpdateTileOptions skips
    /// settled cells, so the recursion cannot come back here, and it ends when no open cell is
    /// reduced to a single tile.
    /// </summary>
    private void SetTile(int x, int y, eTileType type)
    {
        (m_Grid[x, y], m_GridControl[x, y]) = (type, true);
        // The parts of a whole thing must add up to at least 1: three times 0.334 and six times
        // 0.167 both give about 1.002. With 0.333 a full 3X1 would stop at 0.999, and a limit of 1
        // would not count as reached.
        var weight = Has(type, "1X1") ? 1 : Has(type, "2X1", "1X2") ? 0.5f : Has(type, "3X1", "1X3") ? 0.334f : Has(type, "3X2", "2X3") ? 0.167f : 0;
        if (Has(type, Collectable))
        {
            m_CurrentCollectablesAmount += weight;
        }
        else if (Has(type, Ramp))
        {
            m_CurrentRampAmount += weight;
        }
        m_CurrentObstaclesAmount += Has(type, Obstacle) ? weight : 0;
        UpdateAdjacentTiles(x, y, type);
    }

    private void UpdateAdjacentTiles(int x, int y, eTileType type)
    {
        var around = m_TileData.GetAdjacentsForTile(type) ?? [];
        for (var entry = 0; entry < around.Count; entry++)
        {
            UpdateTileOptions(x + OffsetOf(entry).X, y + OffsetOf(entry).Y, around[entry]);
        }
    }

    private void UpdateTileOptions(int x, int y, eTileType mask)
    {
        if (!IsInside(x, y) || m_GridControl[x, y])
        {
            return;
        }
        m_Grid[x, y] = FilterAdjacentToCurrentValid(m_Grid[x, y], mask);
        if (IsSingle(m_Grid[x, y]))
        {
            // With one tile left there is nothing to choose, so the cell is settled now and limits
            // its own neighbours. In this way one chosen part can bring the rest of a large thing
            // with it. The limits are not checked here, so the amounts can go beyond them.
            SetTile(x, y, m_Grid[x, y]);
        }
    }
}
