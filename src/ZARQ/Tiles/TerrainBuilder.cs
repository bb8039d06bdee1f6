/*
 * Turns a Tiled map into outlines of ground, in steps that must run in order. ParseJson fills
 * m_TileDatas, then GatherTileEdges gives each cell the clockwise edges of its one or two pieces.
 * GatherMeshEdges drops the borders that two cells share without a seam and passes the rest to
 * SortEdges, which chains them into loops and ends with SortHoles; the result lies in m_MeshDatas.
 * All cells need their edges before the first comparison, because each cell looks at those of its
 * neighbours. TiledTileMap only uses the reading step.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Newtonsoft.Json;
using ZARQ.Worlds;

namespace Tiles;

/// <summary>
/// Makes ground with hard edges of a map of the Tiled editor: terraces, quays, ramps. Each cell becomes flat pieces, all that
/// join without a seam become one outline, and each outline becomes a mesh. North is up on the map.
/// </summary>
public partial class TerrainBuilder : SceneComponent
{
    /// <summary>The meanings of the tiles in the corner layer.</summary>
    public enum eCornerType
    {
        /// <summary>
        /// The numbers are positions within the Corner set, so they must follow the order of its
        /// tiles. GetTileType relies on 0 to 3 and 4 to 7 being unbroken ranges.
        /// </summary>
        NONE = -1,
        NW = 0,
        NE = 1,
        SW = 2,
        SE = 3,
        UE = 4,
        UN = 5,
        US = 6,
        UW = 7,
    }

    /// <summary>
    /// Cell (2, 3) spans x from 2 to 3 and z from 3 to 4, with north towards positive z.
    /// </summary>
    public static readonly Vector2 TILE_SIZE = new(1, 1);

    [Authored]
    private TextAsset m_JsonFile;

    /// <summary>
    /// The height of one level: elevation 2 lies at 1.0. ParseJson stores the product in each cell,
    /// so a change needs a new parse. GatherLowerHalf divides by it, so it must not be 0.
    /// </summary>
    [Authored]
    private float m_FloorHeight = 0.5f;

    [Authored]
    private TileMapSettings m_Settings;

    [Authored]
    private Vector2Int m_MapSize = new(1, 1);

    [Authored]
    private Location m_Location;

    /// <summary>
    /// Indexed [x, y] with y growing northwards; null until ParseJson has read a map.
    /// </summary>
    private TileData[,] m_TileDatas;
    /// <summary>
    /// SortEdges starts a new list on each run, so one fetched earlier through MeshDatas keeps its
    /// old outlines.
    /// </summary>
    private List<TerrainMeshData> m_MeshDatas = [];

    public TileData[,] TileMap => m_TileDatas;

    public TileMapSettings Settings => m_Settings;

    public float FloorHeight => m_FloorHeight;

    public Vector2Int MapSize => m_MapSize;

    public Location Location => m_Location;

    public TextAsset JsonFile => m_JsonFile;

    internal IReadOnlyList<TerrainMeshData> MeshDatas => m_MeshDatas;

    /// <summary>For reading a map without building it.</summary>
    internal void Setup(TextAsset map, TileMapSettings settings = null) => (m_JsonFile, m_Settings) = (map, settings);

    public void ParseJson()
    {
        // Without a file the cells stay as they were, which on a new builder means null.
        if (m_JsonFile is null)
        {
            return;
        }
        // The same text is read twice, once for the layers and once for the sets that number their
        // tiles.
        var layers = JsonConvert.DeserializeObject<Layers>(m_JsonFile.Text);
        var sets = JsonConvert.DeserializeObject<TileSets>(m_JsonFile.Text);
        // The first layer sets the size for all; every layer present needs at least width times
        // height numbers, since one running index reads them.
        m_MapSize = new Vector2Int(layers.layers[0].width, layers.layers[0].height);
        m_TileDatas = new TileData[m_MapSize.X, m_MapSize.Y];
        int[] terrains = layers.GetData("Terrain"), heights = layers.GetData("Height"), corners = layers.GetData("Corner");
        int firstTerrain = sets.GetFirstGID("Terrain"), firstHeight = sets.GetFirstGID("Height"), firstCorner = sets.GetFirstGID("Corner");
        // The first row is the northernmost.
        var i = 0;
        for (var y = m_MapSize.Y - 1; y >= 0; y--)
        {
            for (var x = 0; x < m_MapSize.X; x++, i++)
            {
                // Tiled writes 0 for an empty cell, so with a first number of 1 it becomes -1 and
                // ends up as sea, while 3 becomes terrain 2.
                var terrain = terrains is null ? -1 : terrains[i] - firstTerrain;
                // Sea always lies at level 0. An empty height cell under ground is clamped to 0,
                // and without a Height layer ground gets -1.
                var elevation = terrain < 0 ? 0 : heights is null ? -1 : Math.Max(0, heights[i] - firstHeight);
                // An empty cell gives a negative number that need not be -1; the switches below
                // send whatever they don't list to REGULAR and Middle.
                var corner = (eCornerType)(corners is null ? -1 : corners[i] - firstCorner);
                m_TileDatas[x, y] = new TileData
                {
                    Coordinates = new Vector2Int(x, y), Height = m_FloorHeight * elevation, Elevation = elevation,
                    TerrainType = terrain < 0 ? (int)eTerrainType.Water_Sea : terrain, TileType = GetTileType(corner), TileDirection = GetTileDirection(corner),
                };
            }
        }
    }

    public static eTileType GetTileType(eCornerType corner) => corner switch
    {
        >= eCornerType.NW and <= eCornerType.SE => eTileType.DIAGONAL,
        >= eCornerType.UE and <= eCornerType.UW => eTileType.RAMP,
        _ => eTileType.REGULAR,
    };

    public static eNeighbour GetTileDirection(eCornerType corner) => corner switch
    {
        eCornerType.NW => eNeighbour.NorthWest,
        eCornerType.NE => eNeighbour.NorthEast,
        eCornerType.SW => eNeighbour.SouthWest,
        eCornerType.SE => eNeighbour.SouthEast,
        eCornerType.UE => eNeighbour.East,
        eCornerType.UN => eNeighbour.North,
        eCornerType.US => eNeighbour.South,
        eCornerType.UW => eNeighbour.West,
        _ => eNeighbour.Middle,
    };

    public void GatherTileEdges()
    {
        foreach (var tile in m_TileDatas)
        {
            GatherTileEdges(tile);
        }
    }

    /// <summary>
    /// Edges run clockwise seen from above, which keeps the ground on their right; outlines,
    /// normals and holes all depend on that.
    /// </summary>
    public void GatherTileEdges(TileData tile)
    {
        if (tile.TileType == eTileType.DIAGONAL)
        {
            GatherUpperHalf(tile);
            GatherLowerHalf(tile);
            return;
        }
        Vector3 sw = Node(eNeighbour.SouthWest), nw = Node(eNeighbour.NorthWest), ne = Node(eNeighbour.NorthEast), se = Node(eNeighbour.SouthEast);
        // On flat ground this is north cross east, which is straight up; a ramp leans away from
        // its rise, as (-0.5, 1, 0) before scaling for one that climbs east by 0.5.
        var normal = Vector3.Cross(nw - sw, ne - nw).Normalized;
        Add(tile, eNeighbour.West, sw, nw, tile.TerrainType, normal);
        Add(tile, eNeighbour.North, nw, ne, tile.TerrainType, normal);
        Add(tile, eNeighbour.East, ne, se, tile.TerrainType, normal);
        Add(tile, eNeighbour.South, se, sw, tile.TerrainType, normal);

        Vector3 Node(eNeighbour corner)
        {
            // The corners on both sides of the direction bound the high side: a ramp to the East
            // lifts NorthEast and SouthEast by one floor.
            var isRaised = tile.TileType == eTileType.RAMP && (corner == tile.TileDirection.LeftSide() || corner == tile.TileDirection.RightSide());
            return tile.NodePosition(corner, TILE_SIZE) + Vector3.Up * (isRaised ? m_FloorHeight : 0);
        }
    }

    /// <summary>
    /// The triangle that remains at the cell's own height. With NorthWest cut off, p is SouthWest,
    /// q NorthEast and r SouthEast, so the edges are stored under NorthWest, East and South.
    /// </summary>
    private static void GatherUpperHalf(TileData tile)
    {
        var cut = tile.TileDirection;
        Vector3 p = tile.NodePosition(cut.Turn(-2), TILE_SIZE), q = tile.NodePosition(cut.Turn(2), TILE_SIZE), r = tile.NodePosition(cut.OppositeSide(), TILE_SIZE);
        Add(tile, cut, p, q, tile.TerrainType, Vector3.Up);
        Add(tile, cut.Turn(3), q, r, tile.TerrainType, Vector3.Up);
        Add(tile, cut.Turn(5), r, p, tile.TerrainType, Vector3.Up);
    }

    // The corner that is cut off gets the terrain of one of the two neighbouring cells.
    private void GatherLowerHalf(TileData tile)
    {
        var cut = tile.TileDirection;
        // Where neither neighbour exists there is nothing to continue, so the cut corner stays
        // open.
        if (ChooseLower(tile, out var from) is not { } chosen)
        {
            return;
        }
        // The nodes come at this cell's height; only their x and z are kept, and y is set from the
        // chosen neighbour.
        Vector3 p = tile.NodePosition(cut.Turn(-2), TILE_SIZE), q = tile.NodePosition(cut.Turn(2), TILE_SIZE), corner = tile.NodePosition(cut, TILE_SIZE);
        var height = chosen.Height;
        // A ramp that climbs towards this cell meets it one floor above its own base, so the
        // corner starts there.
        var isRising = chosen.TileType == eTileType.RAMP && chosen.TileDirection.OppositeSide() == from;
        height += isRising ? m_FloorHeight : 0;
        (p.Y, q.Y, corner.Y) = (height, height, height);
        // The slope goes on through the corner, so the node that isn't on the shared border rises
        // one more floor. With NorthWest cut and the ramp in the west, that is q, the NorthEast
        // node.
        if (isRising && from == cut.LeftSide())
        {
            q.Y += m_FloorHeight;
        }
        else if (isRising)
        {
            p.Y += m_FloorHeight;
        }
        // The long edge runs from q to p, against that of the upper half, so that this triangle is
        // clockwise too. Its three keys differ from those of the upper half, so neither overwrites
        // the other.
        var normal = Vector3.Cross(p - q, corner - p).Normalized;
        Add(tile, cut.OppositeSide(), q, p, chosen.TerrainType, normal);
        Add(tile, cut.LeftSide(), p, corner, chosen.TerrainType, normal);
        Add(tile, cut.RightSide(), corner, q, chosen.TerrainType, normal);
        (tile.LowerHeight, tile.LowerTerrainType) = ((int)(height / m_FloorHeight), chosen.TopTerrainType);
    }

    /// <summary>
    /// Picks which of the two cells beside the cut corner goes on into it, and reports on which
    /// side that cell lies.
    /// </summary>
    private TileData ChooseLower(TileData tile, out eNeighbour from)
    {
        var cut = tile.TileDirection;
        var (left, right) = (GetNeighbour(tile, cut.LeftSide()), GetNeighbour(tile, cut.RightSide()));
        bool isLeft;
        // At the edge of the map the one that exists is taken; if both are missing, the left one
        // is returned, which is null.
        if (left is null || right is null)
        {
            isLeft = right is null;
        }
        else if (left.TileType == eTileType.DIAGONAL && (cut == left.TileDirection.OppositeSide() || cut == left.TileDirection.Turn(-2)))
        {
            // The left cell is itself cut at the border to this one, so its main ground doesn't
            // reach here. For a NorthWest cut that is a western cell cut at NorthEast or
            // SouthEast.
            isLeft = false;
        }
        else if (right.TileType == eTileType.DIAGONAL && (cut == right.TileDirection.OppositeSide() || cut == right.TileDirection.Turn(2)))
        {
            // The mirrored case: for a NorthWest cut, a northern cell cut at SouthWest or
            // SouthEast.
            isLeft = true;
        }
        else if (Maths.Approximately(left.Height, right.Height))
        {
            // At equal height a left ramp that climbs towards this cell wins, and a right ramp
            // that doesn't climb towards it loses; otherwise the right cell is taken, as with two
            // flat ones.
            isLeft = (left.TileType == eTileType.RAMP && left.TileDirection.OppositeSide() == cut.LeftSide())
                || (right.TileType == eTileType.RAMP && right.TileDirection.OppositeSide() != cut.RightSide());
        }
        else
        {
            // The corner belongs to the ground below, so the lower cell goes on into it.
            isLeft = left.Height < right.Height;
        }
        from = isLeft ? cut.LeftSide() : cut.RightSide();
        return isLeft ? left : right;
    }

    private static void Add(TileData tile, eNeighbour side, Vector3 a, Vector3 b, int terrain, Vector3 normal)
        => tile.TileEdges[side] = new TerrainEdge { A = a, B = b, TerrainType = terrain, Normal = normal };

    /// <summary>Keeps only the edges at which ground ends, and joins them to outlines.</summary>
    public void GatherMeshEdges()
    {
        var edges = new OrderedDictionary<int, List<TerrainEdge>>();
        foreach (var tile in m_TileDatas)
        {
            GatherMeshEdges(tile, edges);
        }
        SortEdges(edges);
    }

    /// <summary>
    /// Needs the edges of the neighbours as well as those of this cell.
    /// </summary>
    public void GatherMeshEdges(TileData tile, OrderedDictionary<int, List<TerrainEdge>> edges)
    {
        foreach (var (side, edge) in tile.TileEdges)
        {
            var isSide = TileConstants.SIDE_NEIGHBOURS.Contains(side);
            // A border edge is compared with the neighbour's facing edge, a diagonal one with the
            // other half of the same cell. Diagonals are kept even if both halves match, so the
            // halves never merge across the cut.
            var other = (isSide ? GetNeighbour(tile, side) : tile)?.TileEdges.GetValueOrDefault(side.OppositeSide());
            if (isSide && edge.SeamlessWith(other))
            {
                continue;
            }
            // Reached when the edges meet but terrain or plane differs, or on a diagonal. At a
            // step in height or the end of the map the neighbour stays -1.
            if (other is not null && edge.IsReverseOf(other))
            {
                edge.NeighbourTerrainType = other.TerrainType;
            }
            AddEdge(edge, edges);
        }
    }

    public static void AddEdge(TerrainEdge edge, OrderedDictionary<int, List<TerrainEdge>> edges)
    {
        if (!edges.TryGetValue(edge.TerrainType, out var all))
        {
            edges[edge.TerrainType] = all = [];
        }
        all.Add(edge);
    }

    /// <summary>
    /// Empties the given lists and lengthens the edges in place. These are the same objects as in
    /// the cells' TileEdges, so gather those again before a second run.
    /// </summary>
    public void SortEdges(OrderedDictionary<int, List<TerrainEdge>> edges)
    {
        m_MeshDatas = [];
        foreach (var left in edges.Values)
        {
            while (left is [var initial, ..])
            {
                left.RemoveAt(0);
                // The outline grows backwards from its first edge, each new one going in front.
                List<TerrainEdge> outline = [initial];
                var before = initial;
                // Back to where it began.
                while ((before = FindBefore(left, before, initial)) is not null && before != initial)
                {
                    left.Remove(before);
                    // Straight runs with the same neighbour become one edge by moving its start
                    // back. A side is still split where the walk began: a strip of 1 by 2 cells
                    // gives five edges.
                    if (before.IsSameDirectionAs(outline[0]))
                    {
                        outline[0].A = before.A;
                    }
                    else
                    {
                        outline.Insert(0, before);
                    }
                }
                // The walk ended because no edge led further back; the open outline is reported
                // and still kept.
                if (!MeshEdge.AreEqual(outline[0].A, initial.B))
                {
                    EngineLog.Error("Non looping mesh!!!!", this);
                }
                m_MeshDatas.Add(new TerrainMeshData { Edges = outline });
            }
        }
        SortHoles();
    }

    // Where ground meets only at a corner there are two, and the one that turns most stays with the same cell: so no outline crosses itself.
    private static TerrainEdge FindBefore(List<TerrainEdge> edges, TerrainEdge edge, TerrainEdge initial)
        => edges.Prepend(initial).Where(before => MeshEdge.AreEqual(before.B, edge.A) && MeshEdge.AreEqual(before.Normal, edge.Normal)).MaxBy(before => GetTurnAngle(before, edge));

    /// <summary>Outlines that run the other way round are holes in others.</summary>
    public void SortHoles()
    {
        // Right turns are positive, so an outline round ground adds up to about 360 degrees, as 4
        // times 90 for a square, and one round a gap to about -360.
        var holes = m_MeshDatas.FindAll(mesh => mesh.Edges.Select((edge, i) => GetTurnAngle(edge, mesh.Edges[(i + 1) % mesh.Edges.Count])).Sum() <= 0);
        m_MeshDatas.RemoveAll(holes.Contains);
        foreach (var hole in holes)
        {
            // Ground is on the right, so an edge of a hole that runs west has its ground to the
            // north.
            if (hole.Edges.Find(static edge => edge.B.X < edge.A.X) is not { } northern)
            {
                continue;
            }
            // The nearest edge to the north of it belongs to the ground round it.
            var middle = (northern.A + northern.B) * 0.5f;
            var (nearest, owner) = (float.PositiveInfinity, default(TerrainMeshData));
            foreach (var mesh in m_MeshDatas.Where(mesh => mesh.Edges[0].TerrainType == hole.Edges[0].TerrainType))
            {
                // Edges that run east have their ground to the south, so these are the northern
                // limits above the middle point.
                foreach (var edge in mesh.Edges.Where(edge => edge.A.X <= middle.X && middle.X <= edge.B.X))
                {
                    // An edge straight along z would divide by zero, so its start is used.
                    var ratio = edge.B.X == edge.A.X ? 0 : Maths.Clamp01((middle.X - edge.A.X) / (edge.B.X - edge.A.X));
                    var distance = Maths.LerpUnclamped(edge.A.Z, edge.B.Z, ratio) - middle.Z;
                    if (distance > 0 && distance < nearest)
                    {
                        (nearest, owner) = (distance, mesh);
                    }
                }
            }
            owner?.Holes.Add(hole.Edges);
        }
    }

    /// <summary>
    /// Returns null beyond the map. The side must be one of the eight in GRID_OFFSETS; Middle
    /// throws.
    /// </summary>
    public TileData GetNeighbour(TileData tile, eNeighbour side)
    {
        var offset = TileConstants.GRID_OFFSETS[side];
        int x = tile.Coordinates.X + offset.X, y = tile.Coordinates.Y + offset.Y;
        return x >= 0 && y >= 0 && x < m_TileDatas.GetLength(0) && y < m_TileDatas.GetLength(1) ? m_TileDatas[x, y] : null;
    }

    /// <summary>In degrees; positive to the right.</summary>
    public static float GetTurnAngle(TerrainEdge current, TerrainEdge next)
        => current.Right == Vector3.Zero || next.Right == Vector3.Zero ? 0 : Vector3.SignedAngle(current.Right, next.Right, Vector3.Up);
}
