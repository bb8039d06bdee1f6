using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>The pieces of a puzzle with which lanes are filled, and which of them may lie beside each other.</summary>
public sealed class TileObject : DataAsset
{
    /// <summary>A tile limits the cells in a square of this width around itself.</summary>
    public const int ADJECENT_AMOUNT = 3;

    /// <summary>
    /// The content of one cell: the kind of thing, its size and which part of it lies here. Several flags together are the
    /// tiles that are still possible.
    /// </summary>
    [Flags]
    public enum eTileType
    {
        NONE = 0,
        BASE_TILE = 1 << 0,
        OBSTACLE_1X1 = 1 << 1,
        OBSTACLE_2X1_LEFT = 1 << 2,
        OBSTACLE_2X1_RIGHT = 1 << 3,
        OBSTACLE_1X2_BOTTOM = 1 << 4,
        OBSTACLE_1X2_UP = 1 << 5,
        OBSTACLE_3X1_LEFT = 1 << 6,
        OBSTACLE_3X1_MIDDLE = 1 << 7,
        OBSTACLE_3X1_RIGHT = 1 << 8,
        COLLECTABLE_1X1 = 1 << 9,
        COLLECTABLES_1X3_BOTTOM = 1 << 10,
        COLLECTABLES_1X3_CENTER = 1 << 11,
        COLLECTABLES_1X3_UP = 1 << 12,
        COLLECTABLES_RAMP_1X3_BOTTOM = 1 << 13,
        COLLECTABLES_RAMP_1X3_CENTER = 1 << 14,
        COLLECTABLES_RAMP_1X3_UP = 1 << 15,
        RAMP_1X1 = 1 << 16,
        RAMP_OBSTACLE_3X2_LEFT_BOTTOM = 1 << 17,
        RAMP_OBSTACLE_3X2_MIDDLE_BOTTOM = 1 << 18,
        RAMP_OBSTACLE_3X2_RIGHT_BOTTOM = 1 << 19,
        RAMP_OBSTACLE_3X2_LEFT_UP = 1 << 20,
        RAMP_OBSTACLE_3X2_MIDDLE_UP = 1 << 21,
        RAMP_OBSTACLE_3X2_RIGHT_UP = 1 << 22,
        ALL = -1,
    }

    [Authored]
    private List<Tile> m_TileSetup = [];

    /// <summary>Chooses a look by its odds; null for an invisible tile.</summary>
    [AliveOrNull]
    public SceneObject GetTileVisual(eTileType type)
    {
        foreach (var tile in m_TileSetup)
        {
            if (tile.m_Tile != type)
            {
                continue;
            }
            var looks = tile.m_Visuals.FindAll(static visual => Alive(visual.m_Visual));
            var total = looks.Sum(static visual => visual.m_Odds);
            for (var (i, left) = (0, total > 0 ? SharedRandom.Range(0, total) : 0); total > 0 && i < looks.Count; i++)
            {
                left -= looks[i].m_Odds;
                if (left < 0)
                {
                    return looks[i].m_Visual;
                }
            }
        }
        return null;
    }

    /// <summary>The tiles that may lie around a tile, from the top left to the bottom right; null for an unknown tile.</summary>
    public List<eTileType> GetAdjacentsForTile(eTileType type) => m_TileSetup.Find(tile => tile.m_Tile == type)?.m_AdjancentTiles;

    [Serializable]
    public sealed class Tile
    {
        [Authored]
        public eTileType m_Tile;

        /// <summary>Nine sets of tiles, row by row from the one further ahead, each from the left lane. NONE and ALL allow every tile.</summary>
        [Authored]
        public List<eTileType> m_AdjancentTiles = [];

        [Authored]
        public List<TileVisualOdds> m_Visuals = [];

        [Authored]
        private bool m_IsInit;

        public bool IsInit => m_IsInit;

        /// <summary>For tools: a new one is ready to be filled in.</summary>
        public void Init()
        {
            m_IsInit = true;
            if (m_AdjancentTiles.Count != ADJECENT_AMOUNT * ADJECENT_AMOUNT)
            {
                m_AdjancentTiles.AddRange(Enumerable.Repeat(eTileType.NONE, ADJECENT_AMOUNT * ADJECENT_AMOUNT));
                m_Visuals.Add(new TileVisualOdds { m_Odds = 0 });
            }
        }
    }

    [Serializable]
    public sealed class TileVisualOdds
    {
        [Authored]
        public SceneObject m_Visual;

        [Authored]
        public int m_Odds = 100;
    }

    /// <summary>Reads a set of possible tiles.</summary>
    public static class TileFlagsHelper
    {
        private static readonly eTileType[] s_singles = [.. Enum.GetValues<eTileType>().Where(static type => type is not (eTileType.NONE or eTileType.ALL)).Order()];

        /// <summary>All single tiles.</summary>
        public static IReadOnlyList<eTileType> Singles => s_singles;

        public static bool IsSet(eTileType flags, eTileType flag) => (flags & flag) != 0;

        public static void Set(ref eTileType flags, eTileType flag) => flags |= flag;

        /// <summary>The single tiles in a set.</summary>
        public static List<eTileType> GetValues(eTileType flag) => [.. s_singles.Where(type => IsSet(type, flag))];

        public static int Count(eTileType flag) => flag == eTileType.NONE ? -1 : s_singles.Count(type => IsSet(type, flag));
    }
}
