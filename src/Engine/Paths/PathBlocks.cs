using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Paths;

/// <summary>
/// Stores which places can be reached from each other, in blocks. When an obstacle moves, only the blocks around it are
/// updated, however large the whole ground is.
/// </summary>
internal sealed class PathBlocks
{
    /// <summary>Cells along a block's side.</summary>
    private const int Side = 16;

    private readonly PathGrid _grid;
    private readonly int _columns;
    private readonly int _rows;

    // For each block: its last change, its rooms (places that are connected inside it, known by their first one), and the
    // pairs of rooms that are connected across its right and front edges.
    private readonly int[] _versions;
    private readonly List<int>[] _rooms;
    private readonly List<(int, int)>[] _doors;

    // For each place its block and its room, and for each room another of the same island, up to the one that stands for all of it.
    private readonly int[] _blockOf;
    private readonly int[] _roomOf;
    private readonly int[] _islandOf;

    // How many places each room and each island has, for the place that stands for it.
    private readonly int[] _sizeOfRoom;
    private readonly int[] _sizeOfIsland;
    private int _largest = PathGrid.None;

    private readonly HashSet<int> _changed = [];
    private int _next = 1;
    private readonly Stack<int> _open = new();
    private readonly List<int> _roomsBefore = [];
    private readonly List<(int, int)> _doorsBefore = [];

    public PathBlocks(PathGrid grid, int places)
    {
        _grid = grid;
        (_columns, _rows) = ((grid.Width + Side - 1) / Side, (grid.Depth + Side - 1) / Side);
        _versions = new int[_columns * _rows];
        _rooms = new List<int>[_versions.Length];
        _doors = new List<(int, int)>[_versions.Length];
        // The arrays have hundreds of thousands of entries, whose first values are never read.
        _blockOf = GC.AllocateUninitializedArray<int>(places);
        _roomOf = GC.AllocateUninitializedArray<int>(places);
        _islandOf = GC.AllocateUninitializedArray<int>(places);
        _sizeOfRoom = GC.AllocateUninitializedArray<int>(places);
        _sizeOfIsland = GC.AllocateUninitializedArray<int>(places);
        for (var block = 0; block < _versions.Length; block++)
        {
            (_rooms[block], _doors[block]) = ([], []);
            _changed.Add(block);
            var (left, back, right, front) = AreaOf(block);
            for (var z = back; z < front; z++)
            {
                var (first, end) = grid.PlacesOf(left, right, z);
                _blockOf.AsSpan(first, end - first).Fill(block);
            }
        }
    }

    /// <summary>For the same ground, all of which was looked at.</summary>
    public PathBlocks(PathGrid grid, PathBlocks other)
    {
        (_grid, _columns, _rows, _blockOf, _largest) = (grid, other._columns, other._rows, other._blockOf, other._largest);
        _versions = [.. other._versions];
        _roomOf = GC.AllocateUninitializedArray<int>(other._roomOf.Length);
        other._roomOf.CopyTo(_roomOf, 0);
        _islandOf = GC.AllocateUninitializedArray<int>(_roomOf.Length);
        _sizeOfRoom = GC.AllocateUninitializedArray<int>(_roomOf.Length);
        _sizeOfIsland = GC.AllocateUninitializedArray<int>(_roomOf.Length);
        // In these three arrays only the places that stand for a room count.
        foreach (var rooms in other._rooms)
        {
            foreach (var room in rooms)
            {
                (_islandOf[room], _sizeOfRoom[room], _sizeOfIsland[room]) = (other._islandOf[room], other._sizeOfRoom[room], other._sizeOfIsland[room]);
            }
        }
        _rooms = Array.ConvertAll(other._rooms, static rooms => new List<int>(rooms));
        _doors = Array.ConvertAll(other._doors, static doors => new List<(int, int)>(doors));
    }

    /// <summary>Goes up when an obstacle opens or closes a place.</summary>
    public int Version { get; private set; }

    public void OnChanged(int cell)
    {
        var block = BlockOf(cell % _grid.Width, cell / _grid.Width);
        _changed.Add(block);
        _versions[block] = _next;
        Version = _next;
    }

    /// <summary>Blocks have changed and <see cref="Refresh"/> has to be called. The next search does it.</summary>
    public bool HasNews => _changed.Count > 0;

    /// <summary>After some changes that belong together.</summary>
    public void EndChange() => _next = Version + 1;

    /// <summary>The same for all places that can be reached from each other; none for closed ones.</summary>
    public int IslandOf(int node)
    {
        if (_changed.Count > 0)
        {
            Refresh();
        }
        return _roomOf[node] == PathGrid.None ? PathGrid.None : Find(_roomOf[node]);
    }

    /// <summary>Whether an open place is on an island that is small beside the largest.</summary>
    public bool IsShutIn(int node) => _sizeOfIsland[IslandOf(node)] < _sizeOfIsland[_largest] / 4;

    /// <summary>The island that this place would be on if it weren't shut in.</summary>
    public int LargestFrom(int node) => IslandOf(node) == PathGrid.None ? PathGrid.None : _largest;

    /// <summary>Adds the blocks that a straight way leads through, and those that it passes closely.</summary>
    public void AddAlong(Vector3 from, Vector3 to, List<int> blocks)
    {
        var close = _grid.CellSize * 3;
        var steps = (int)(Vector3.Distance(from, to) / (close * 2)) + 1;
        for (var step = 0; step <= steps; step++)
        {
            var at = Vector3.Lerp(from, to, (float)step / steps) - _grid.Corner;
            for (var corner = 0; corner < 4; corner++)
            {
                int x = (int)((at.X + ((corner & 1) == 0 ? -close : close)) / _grid.CellSize), z = (int)((at.Z + ((corner & 2) == 0 ? -close : close)) / _grid.CellSize);
                if (x >= 0 && z >= 0 && x < _grid.Width && z < _grid.Depth && BlockOf(x, z) is var block && !blocks.Contains(block))
                {
                    blocks.Add(block);
                }
            }
        }
    }

    public bool HasChanged(List<int> blocks, int since)
    {
        foreach (var block in blocks)
        {
            if (_versions[block] > since)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>Updates all changed blocks. Code that makes new ground calls this in advance, as it takes long for large ground.</summary>
    public void Refresh()
    {
        var isConnectedAsBefore = true;
        foreach (var block in _changed)
        {
            isConnectedAsBefore &= FindRooms(block);
        }
        foreach (var block in _changed)
        {
            isConnectedAsBefore &= FindDoors(block);
            // The connections of the neighbouring block lead to this one.
            if (block % _columns > 0 && !_changed.Contains(block - 1))
            {
                isConnectedAsBefore &= FindDoors(block - 1);
            }
            if (block >= _columns && !_changed.Contains(block - _columns))
            {
                isConnectedAsBefore &= FindDoors(block - _columns);
            }
        }
        _changed.Clear();
        // Most obstacles take only a little of a room's floor.
        if (!isConnectedAsBefore)
        {
            FindIslands();
        }
    }

    private void FindIslands()
    {
        foreach (var rooms in _rooms)
        {
            foreach (var room in rooms)
            {
                _islandOf[room] = room;
                _sizeOfIsland[room] = 0;
            }
        }
        foreach (var doors in _doors)
        {
            foreach (var (a, b) in doors)
            {
                _islandOf[Find(a)] = Find(b);
            }
        }
        _largest = PathGrid.None;
        foreach (var rooms in _rooms)
        {
            foreach (var room in rooms)
            {
                var island = Find(room);
                _sizeOfIsland[island] += _sizeOfRoom[room];
                _largest = _largest == PathGrid.None || _sizeOfIsland[island] > _sizeOfIsland[_largest] ? island : _largest;
            }
        }
    }

    private int BlockOf(int x, int z) => z / Side * _columns + x / Side;

    private int Find(int room)
    {
        while (_islandOf[room] != room)
        {
            room = _islandOf[room] = _islandOf[_islandOf[room]];
        }
        return room;
    }

    /// <summary>Whether they are the same as before. Then their islands know of those that became larger or smaller.</summary>
    private bool FindRooms(int block)
    {
        var rooms = _rooms[block];
        _roomsBefore.Clear();
        _roomsBefore.AddRange(rooms);
        rooms.Clear();
        var (left, back, right, front) = AreaOf(block);
        for (var z = back; z < front; z++)
        {
            var (first, end) = _grid.PlacesOf(left, right, z);
            _roomOf.AsSpan(first, end - first).Fill(PathGrid.None);
        }
        for (var z = back; z < front; z++)
        {
            var (first, end) = _grid.PlacesOf(left, right, z);
            for (var start = first; start < end; start++)
            {
                if (_roomOf[start] != PathGrid.None || !_grid.IsOpen(start))
                {
                    continue;
                }
                var sizeBefore = _sizeOfRoom[start];
                rooms.Add(start);
                _roomOf[start] = start;
                _sizeOfRoom[start] = 0;
                _open.Push(start);
                while (_open.TryPop(out var node))
                {
                    _sizeOfRoom[start]++;
                    for (var side = 0; side < 4; side++)
                    {
                        var next = _grid.Step(node, side);
                        if (next != PathGrid.None && _blockOf[next] == block && _roomOf[next] == PathGrid.None)
                        {
                            _roomOf[next] = start;
                            _open.Push(next);
                        }
                    }
                }
                if (_roomsBefore.Contains(start))
                {
                    _sizeOfIsland[Find(start)] += _sizeOfRoom[start] - sizeBefore;
                }
            }
        }
        return rooms.SequenceEqual(_roomsBefore);
    }

    /// <summary>Whether they are the same as before.</summary>
    private bool FindDoors(int block)
    {
        var doors = _doors[block];
        _doorsBefore.Clear();
        _doorsBefore.AddRange(doors);
        doors.Clear();
        var (left, back, right, front) = AreaOf(block);
        for (var z = back; z < front; z++)
        {
            AddDoors(_grid.PlacesOf(right - 1, right, z), 0, doors);
        }
        AddDoors(_grid.PlacesOf(left, right, front - 1), 1, doors);
        return doors.SequenceEqual(_doorsBefore);
    }

    private void AddDoors((int First, int End) places, int side, List<(int, int)> doors)
    {
        for (var node = places.First; node < places.End; node++)
        {
            if (_grid.IsOpen(node) && _grid.Step(node, side) is var next and not PathGrid.None && !doors.Contains((_roomOf[node], _roomOf[next])))
            {
                doors.Add((_roomOf[node], _roomOf[next]));
            }
        }
    }

    private (int Left, int Back, int Right, int Front) AreaOf(int block)
    {
        int left = block % _columns * Side, back = block / _columns * Side;
        return (left, back, Math.Min(left + Side, _grid.Width), Math.Min(back + Side, _grid.Depth));
    }
}
