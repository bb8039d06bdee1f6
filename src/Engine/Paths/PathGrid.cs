using System;
using System.Collections.Generic;
using System.IO;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

/// <summary>
/// Ground to walk on, in square cells. A cell can hold several places above each other, such as a bridge and the path
/// below it. A place is linked to those beside it that one step reaches.
/// </summary>
public sealed class PathGrid : EngineObject, ILargeAsset
{
    internal const int None = -1;
    private const int FileMark = 0x32485450;

    // Right, forward, left, back.
    private static readonly (int X, int Z)[] s_sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    private readonly int[] _first;
    private readonly float[] _heights;
    private readonly int[] _links;
    private readonly int[] _cells;
    private readonly bool[] _isEdge;
    private readonly ushort[] _blocks;
    private readonly PathBlocks _changes;

    /// <param name="heights">For each cell, x running fastest, the heights of its places from the top down.</param>
    internal PathGrid(Vector3 corner, float cellSize, int width, int depth, IReadOnlyList<float>[] heights, float highestStep, float agentRadius)
    {
        (Corner, CellSize, Width, Depth) = (corner, cellSize, width, depth);
        _first = new int[width * depth + 1];
        for (var cell = 0; cell < heights.Length; cell++)
        {
            _first[cell + 1] = _first[cell] + heights[cell].Count;
        }
        var count = _first[^1];
        _heights = new float[count];
        _cells = new int[count];
        for (var cell = 0; cell < heights.Length; cell++)
        {
            for (var i = 0; i < heights[cell].Count; i++)
            {
                _heights[_first[cell] + i] = heights[cell][i];
                _cells[_first[cell] + i] = cell;
            }
        }
        _links = new int[count * 4];
        _isEdge = new bool[count];
        _blocks = new ushort[count];
        _changes = new PathBlocks(this, count);
        Link(highestStep);
        KeepFromEdges((int)MathF.Round(agentRadius / cellSize));
        _changes.Refresh();
    }

    // A copy of the ground without its moving obstacles.
    private PathGrid(PathGrid other)
    {
        (Corner, CellSize, Width, Depth) = (other.Corner, other.CellSize, other.Width, other.Depth);
        (_first, _heights, _links, _cells) = (other._first, other._heights, other._links, other._cells);
        _isEdge = [.. other._isEdge];
        _blocks = new ushort[_heights.Length];
        _changes = new PathBlocks(this, _heights.Length);
    }

    private PathGrid(PathGrid other, ushort[] blocks)
    {
        (Corner, CellSize, Width, Depth) = (other.Corner, other.CellSize, other.Width, other.Depth);
        (_first, _heights, _links, _cells, _isEdge, _blocks) = (other._first, other._heights, other._links, other._cells, other._isEdge, blocks);
        _changes = new PathBlocks(this, other._changes);
    }

    private PathGrid(BinaryReader file)
    {
        Corner = new Vector3(file.ReadSingle(), file.ReadSingle(), file.ReadSingle());
        (CellSize, Width, Depth) = (file.ReadSingle(), file.ReadInt32(), file.ReadInt32());
        _first = new int[checked(Width * Depth) + 1];
        var counts = file.ReadList<byte>();
        for (var cell = 0; cell < counts.Length; cell++)
        {
            _first[cell + 1] = _first[cell] + counts[cell];
        }
        _heights = file.ReadList<float>();
        _isEdge = file.ReadList<bool>();
        // There are hundreds of thousands, and all of them get a value.
        var (first, links, cells) = (_first, GC.AllocateUninitializedArray<int>(_heights.Length * 4), GC.AllocateUninitializedArray<int>(_heights.Length));
        (_links, _cells) = (links, cells);
        _blocks = new ushort[_heights.Length];
        _changes = new PathBlocks(this, _heights.Length);
        // Which of the places beside it, counted from the top; 0 for none.
        var places = file.ReadList<byte>();
        ReadOnlySpan<int> beside = [1, Width, -1, -Width];
        for (var cell = 0; cell < counts.Length; cell++)
        {
            for (var node = first[cell]; node < first[cell + 1]; node++)
            {
                cells[node] = cell;
                for (var side = 0; side < beside.Length; side++)
                {
                    var place = places[node * 4 + side];
                    links[node * 4 + side] = place == 0 ? None : first[cell + beside[side]] + place - 1;
                }
            }
        }
        _changes.Refresh();
    }

    public Vector3 Corner { get; }
    public float CellSize { get; }
    public int Width { get; }
    public int Depth { get; }

    /// <summary>All that there are to stand on, one above the other too.</summary>
    internal int Places => _heights.Length;

    /// <summary>The places that obstacles have opened or closed.</summary>
    internal PathBlocks Changes => _changes;

    public void Save(Stream stream)
    {
        using var file = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        file.Write(FileMark);
        file.Write(Corner.X);
        file.Write(Corner.Y);
        file.Write(Corner.Z);
        file.Write(CellSize);
        file.Write(Width);
        file.Write(Depth);
        var counts = new byte[Width * Depth];
        for (var cell = 0; cell < counts.Length; cell++)
        {
            counts[cell] = (byte)(_first[cell + 1] - _first[cell]);
        }
        file.WriteList<byte>(counts);
        file.WriteList<float>(_heights);
        file.WriteList<bool>(_isEdge);
        file.WriteList<byte>(Array.ConvertAll(_links, link => (byte)(link == None ? 0 : link - _first[_cells[link]] + 1)));
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> for anything that is no such file.</summary>
    public static PathGrid Load(Stream stream)
    {
        using var file = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        try
        {
            if (file.ReadInt32() == FileMark)
            {
                return new PathGrid(file);
            }
        }
        catch (Exception exception) when (exception is EndOfStreamException or IndexOutOfRangeException or OverflowException or OutOfMemoryException)
        {
            throw new InvalidDataException("The file of paths is cut off or damaged.", exception);
        }
        throw new InvalidDataException("This is no file of paths.");
    }

    /// <summary>The same ground for another game, while no obstacle stands on this one.</summary>
    internal PathGrid Copy() => new(this, new ushort[_blocks.Length]);

    /// <summary>The same ground for agents that need more distance to its edges.</summary>
    internal PathGrid Narrowed(float further)
    {
        var grid = new PathGrid(this);
        grid.KeepFromEdges((int)MathF.Round(further / CellSize));
        return grid;
    }

    internal bool IsOpen(int node) => !_isEdge[node] && _blocks[node] == 0;

    internal Vector3 PositionOf(int node)
    {
        var cell = _cells[node];
        return new Vector3(Corner.X + (cell % Width + 0.5f) * CellSize, _heights[node], Corner.Z + (cell / Width + 0.5f) * CellSize);
    }

    internal int LinkOf(int node, int side) => _links[node * 4 + side];

    /// <summary>The open place beside or diagonally beside this one; sides 4 to 7 lie between two of the first four.</summary>
    internal int Step(int node, int side)
    {
        if (side < 4)
        {
            var next = _links[node * 4 + side];
            return next != None && IsOpen(next) ? next : None;
        }
        // Round a corner only where both ways around it are open.
        int first = side - 4, second = (side - 3) % 4;
        int a = Step(node, first), b = Step(node, second);
        return a != None && b != None && Step(a, second) is var across and not None && across == Step(b, first) ? across : None;
    }

    /// <summary>The nearest open place, looking only so far; those of one island alone when it is given.</summary>
    internal int Nearest(Vector3 point, float furthest, int island = None)
    {
        // Things that wait out of sight stand many kilometres away, so only rings and rows that cross the grid are looked at.
        int x = CellOf(point.X - Corner.X), z = CellOf(point.Z - Corner.Z);
        var first = Math.Max(Math.Max(-x, x - Width + 1), Math.Max(Math.Max(-z, z - Depth + 1), 0));
        var last = (int)MathF.Min(first + Math.Max(Width, Depth), MathF.Ceiling(furthest / CellSize) + 1);
        var best = None;
        var bestSquared = (double)furthest * furthest;
        for (var ring = first; ring <= last; ring++)
        {
            // This ring and all later ones are further away than the best place so far.
            var nearestOfRing = Math.Max(0, ring - 1) * (double)CellSize;
            if (nearestOfRing * nearestOfRing > bestSquared)
            {
                break;
            }
            for (var row = Math.Max(z - ring, 0); row <= Math.Min(z + ring, Depth - 1); row++)
            {
                if (Math.Abs(row - z) < ring)
                {
                    Look(x - ring, row, point, island, ref best, ref bestSquared);
                    Look(x + ring, row, point, island, ref best, ref bestSquared);
                    continue;
                }
                for (var column = Math.Max(x - ring, 0); column <= Math.Min(x + ring, Width - 1); column++)
                {
                    Look(column, row, point, island, ref best, ref bestSquared);
                }
            }
        }
        return best;
    }

    /// <summary>The height of the ground at a point near a place, smooth between the places around it.</summary>
    internal float HeightAt(int node, Vector3 point)
    {
        var center = PositionOf(node);
        float dx = (point.X - center.X) / CellSize, dz = (point.Z - center.Z) / CellSize;
        int sideX = dx >= 0 ? 0 : 2, sideZ = dz >= 0 ? 1 : 3;
        float x = MathF.Min(MathF.Abs(dx), 1), z = MathF.Min(MathF.Abs(dz), 1);
        int besideX = LinkOf(node, sideX), besideZ = LinkOf(node, sideZ);
        float height = _heights[node];
        float heightX = besideX == None ? height : _heights[besideX], heightZ = besideZ == None ? height : _heights[besideZ];
        var across = besideX == None ? None : LinkOf(besideX, sideZ);
        var heightXZ = across == None ? heightX + heightZ - height : _heights[across];
        return height * (1 - x) * (1 - z) + heightX * x * (1 - z) + heightZ * (1 - x) * z + heightXZ * x * z;
    }

    /// <summary>Goes straight over the ground as far as it is open. Says where that ends and whether it is the goal.</summary>
    internal bool Walk(int node, Vector3 from, Vector3 to, out int lastNode, out Vector3 end)
    {
        lastNode = node;
        Vector3 way = to - from;
        way.Y = 0;
        float along = 0;
        while (true)
        {
            var center = PositionOf(lastNode);
            // The side through which the line leaves this cell, and how far along it that is.
            var (leave, side) = (float.PositiveInfinity, None);
            if (way.X != 0)
            {
                (leave, side) = ((center.X + MathF.CopySign(CellSize / 2, way.X) - from.X) / way.X, way.X > 0 ? 0 : 2);
            }
            if (way.Z != 0 && (center.Z + MathF.CopySign(CellSize / 2, way.Z) - from.Z) / way.Z is var leaveZ && leaveZ < leave)
            {
                (leave, side) = (leaveZ, way.Z > 0 ? 1 : 3);
            }
            if (leave >= 1)
            {
                end = to;
                end.Y = HeightAt(lastNode, to);
                return true;
            }
            var next = Step(lastNode, side);
            if (next == None)
            {
                // Stay a hair inside, so that the next walk starts in this cell again.
                end = from + way * MathF.Max(along, leave - 0.01f * CellSize / way.Length);
                end.Y = HeightAt(lastNode, end);
                return false;
            }
            along = MathF.Max(along, leave);
            lastNode = next;
        }
    }

    internal bool AreConnected(int a, int b) => IslandOf(a) == IslandOf(b);

    internal int IslandOf(int node) => _changes.IslandOf(node);

    /// <summary>Whether ways lead from an open place only to a few others.</summary>
    internal bool IsShutIn(int node) => _changes.IsShutIn(node);

    /// <summary>The nearest place from which ways lead on, for one that is shut in.</summary>
    internal int WayOut(int node, Vector3 point, float furthest) => Nearest(point, furthest, _changes.LargestFrom(node));

    /// <summary>From the first place in some neighbouring cells of a row to the one after the last.</summary>
    internal (int First, int End) PlacesOf(int left, int right, int z) => (_first[z * Width + left], _first[z * Width + right]);

    /// <summary>Closes or opens all places that a turned box covers.</summary>
    internal void Block(Matrix box, Vector3 halfSize, float margin, List<int> blocked)
    {
        var bounds = new Bounds(Vector3.Zero, halfSize * 2).Transformed(box);
        bounds.Expand(margin * 2);
        var inverse = box.Inverse;
        var reach = new Vector3(margin / MathF.Max(box.Right.Length, 1e-6f), margin / MathF.Max(box.Up.Length, 1e-6f), margin / MathF.Max(box.Forward.Length, 1e-6f));
        int x0 = ToCell(bounds.Min.X - Corner.X, Width), x1 = ToCell(bounds.Max.X - Corner.X, Width);
        int z0 = ToCell(bounds.Min.Z - Corner.Z, Depth), z1 = ToCell(bounds.Max.Z - Corner.Z, Depth);
        // A gate or a crowd's edge can close thousands.
        blocked.EnsureCapacity(Math.Max(0, x1 - x0 + 1) * Math.Max(0, z1 - z0 + 1));
        for (var z = z0; z <= z1; z++)
        {
            for (var x = x0; x <= x1; x++)
            {
                for (var node = _first[z * Width + x]; node < _first[z * Width + x + 1]; node++)
                {
                    var local = inverse.Point(PositionOf(node));
                    // An agent can stand on a box, so the ground on its top stays open.
                    if (MathF.Abs(local.X) <= halfSize.X + reach.X && MathF.Abs(local.Z) <= halfSize.Z + reach.Z
                        && local.Y < halfSize.Y - 0.05f && local.Y > -halfSize.Y - reach.Y)
                    {
                        if (_blocks[node]++ == 0)
                        {
                            _changes.OnChanged(_cells[node]);
                        }
                        blocked.Add(node);
                    }
                }
            }
        }
        _changes.EndChange();
    }

    internal void Unblock(List<int> blocked)
    {
        foreach (var node in blocked)
        {
            if (--_blocks[node] == 0)
            {
                _changes.OnChanged(_cells[node]);
            }
        }
        blocked.Clear();
        _changes.EndChange();
    }

    private int CellOf(float way) => (int)Math.Clamp(MathF.Floor(way / CellSize), -1e8f, 1e8f);

    private int ToCell(float way, int count) => Math.Clamp(CellOf(way), 0, count - 1);

    private void Look(int x, int z, Vector3 point, int island, ref int best, ref double bestSquared)
    {
        if (x < 0 || z < 0 || x >= Width || z >= Depth)
        {
            return;
        }
        for (var node = _first[z * Width + x]; node < _first[z * Width + x + 1]; node++)
        {
            if (!IsOpen(node) || (island != None && IslandOf(node) != island))
            {
                continue;
            }
            // Inside a cell any of its points will do.
            var offset = PositionOf(node) - point;
            offset.X = MathF.Max(0, MathF.Abs(offset.X) - CellSize / 2);
            offset.Z = MathF.Max(0, MathF.Abs(offset.Z) - CellSize / 2);
            // Floats can't tell the cells apart from far away.
            var squared = (double)offset.X * offset.X + (double)offset.Y * offset.Y + (double)offset.Z * offset.Z;
            if (squared < bestSquared)
            {
                (best, bestSquared) = (node, squared);
            }
        }
    }

    private int Beside(int cell, int side)
    {
        int x = cell % Width + s_sides[side].X, z = cell / Width + s_sides[side].Z;
        return x < 0 || z < 0 || x >= Width || z >= Depth ? None : z * Width + x;
    }

    private void Link(float highestStep)
    {
        for (var node = 0; node < _heights.Length; node++)
        {
            for (var side = 0; side < 4; side++)
            {
                var cell = Beside(_cells[node], side);
                var (best, difference) = (None, highestStep);
                for (var other = cell == None ? 0 : _first[cell]; cell != None && other < _first[cell + 1]; other++)
                {
                    if (MathF.Abs(_heights[other] - _heights[node]) <= difference)
                    {
                        (best, difference) = (other, MathF.Abs(_heights[other] - _heights[node]));
                    }
                }
                _links[node * 4 + side] = best;
            }
        }
    }

    // Agents have a width, so places too near to an edge are closed for good.
    private void KeepFromEdges(int steps)
    {
        var edges = new List<int>();
        for (var round = 0; round < steps; round++)
        {
            edges.Clear();
            for (var node = 0; node < _heights.Length; node++)
            {
                for (var side = 0; side < 8 && !_isEdge[node]; side++)
                {
                    if (Step(node, side) == None)
                    {
                        edges.Add(node);
                        break;
                    }
                }
            }
            foreach (var node in edges)
            {
                _isEdge[node] = true;
            }
        }
    }
}
