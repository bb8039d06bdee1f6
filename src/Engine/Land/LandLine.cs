/*
 * Answers how far a place is from a smoothed line, and on which side of a closed one. The
 * constructor lays a grid over the line and its surroundings and notes for each cell the pieces
 * within FurthestReach and, where that is the same for the whole cell, whether it lies inside.
 * Distance and Signed then look up the cell of a place and measure only its pieces. Nothing
 * changes after construction, so many threads may ask at once.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>A smooth line on the ground that can tell how far it is. It is asked for every point of the ground, so it knows which parts of it matter where.</summary>
internal sealed class LandLine
{
    private const int Steps = 6;
    /// <summary>
    /// Up to this reach the list of a cell is complete; for more, Distance has to go through the
    /// whole line. A sea with the usual beach of 6 asks for 6 + 20 = 26 in Room, which just fits.
    /// </summary>
    private const float FurthestReach = 26;
    private const float SmallestCell = 8;

    private readonly Vector2[] _points;
    private readonly Vector2 _min;
    private readonly Vector2 _max;
    private readonly bool _isClosed;
    private readonly Vector2 _corner;
    private readonly float _cell;
    private readonly int _width;
    private readonly Cell[] _cells = [];

    /// <summary>The pieces within reach of a square of ground, and whether it lies inside; null where the line itself runs through.</summary>
    private readonly record struct Cell(int[] Pieces, bool? IsInside);

    public LandLine(IReadOnlyList<Vector2> points, bool isClosed)
    {
        _isClosed = isClosed;
        _points = [.. SmoothLine.Through([.. points.Select(static p => new Vector3(p.X, 0, p.Y))], Steps, isClosed).Select(static p => new Vector2(p.X, p.Z))];
        // Without points the box stays turned inside out, from plus to minus infinity, so Distance
        // gives infinity for any place.
        _min = _points.Aggregate(new Vector2(float.PositiveInfinity, float.PositiveInfinity), Vector2.Min);
        _max = _points.Aggregate(new Vector2(float.NegativeInfinity, float.NegativeInfinity), Vector2.Max);
        // No piece, no grid: FindCell then finds nothing, and Distance answers "far".
        if (_points.Length < 2)
        {
            return;
        }
        _corner = _min - new Vector2(FurthestReach, FurthestReach);
        var size = _max + new Vector2(FurthestReach, FurthestReach) - _corner;
        _cell = MathF.Max(SmallestCell, MathF.Max(size.X, size.Y) / 128);
        _width = (int)(size.X / _cell) + 1;
        _cells = new Cell[_width * ((int)(size.Y / _cell) + 1)];
        // No place in a cell is further from its middle than this, a little over half the root of
        // 2 so that rounding can't cut off the corners.
        var halfDiagonal = _cell * 0.7072f;
        var near = new List<int>?[_cells.Length];
        // Piece n runs from point n - 1 to point n, so counting starts at 1 here and in all loops
        // over pieces.
        for (var piece = 1; piece < _points.Length; piece++)
        {
            // Only the cells about it can be within its reach.
            var reach = new Vector2(FurthestReach, FurthestReach);
            Vector2 low = (Vector2.Min(_points[piece - 1], _points[piece]) - reach - _corner) / _cell, high = (Vector2.Max(_points[piece - 1], _points[piece]) + reach - _corner) / _cell;
            for (var y = Math.Max((int)low.Y, 0); y <= high.Y && y * _width < _cells.Length; y++)
            {
                for (var x = Math.Max((int)low.X, 0); x <= high.X && x < _width; x++)
                {
                    // A place within reach of the piece may be half a diagonal off the middle of
                    // its cell, so that is added. With cells of 8 the limit is 26 + 5.66 = 31.66.
                    if (DistanceSquared(MiddleOf(y * _width + x), piece) <= (FurthestReach + halfDiagonal) * (FurthestReach + halfDiagonal))
                    {
                        (near[y * _width + x] ??= []).Add(piece);
                    }
                }
            }
        }
        for (var i = 0; i < _cells.Length; i++)
        {
            var (middle, pieces) = (MiddleOf(i), near[i]?.ToArray() ?? []);
            // If the line stays further from the middle than half a diagonal, it can't cross the
            // cell, and the middle answers for all of it. Otherwise Signed must ask IsAround for
            // the place itself.
            _cells[i] = new Cell(pieces, Array.Exists(pieces, piece => DistanceSquared(middle, piece) <= halfDiagonal * halfDiagonal) ? null : IsAround(middle));
        }
    }

    /// <summary>
    /// Stands in until a feature is prepared, so that it can be asked before; everything is
    /// infinitely far from it.
    /// </summary>
    public static LandLine Empty { get; } = new([], false);

    /// <summary>Exact up to the reach; beyond it only "far".</summary>
    public float Distance(Vector2 at, float reach)
    {
        // The distance to the box round the line, 0 within it. The line can't be nearer than that,
        // so far places are done without looking at a piece.
        var outside = Vector2.Max(Vector2.Max(_min - at, at - _max), Vector2.Zero).Length;
        if (outside > reach || FindCell(at) is not { } cell)
        {
            return MathF.Max(outside, reach);
        }
        var nearest = reach <= FurthestReach ? reach * reach : float.PositiveInfinity;
        if (reach <= FurthestReach)
        {
            foreach (var piece in cell.Pieces)
            {
                nearest = MathF.Min(nearest, DistanceSquared(at, piece));
            }
        }
        else
        {
            for (var piece = 1; piece < _points.Length; piece++)
            {
                nearest = MathF.Min(nearest, DistanceSquared(at, piece));
            }
        }
        return MathF.Sqrt(nearest);
    }

    /// <summary>The distance to the line; below 0 inside a closed line.</summary>
    public float Signed(Vector2 at, float reach)
        => _isClosed && FindCell(at) is { } cell && (cell.IsInside ?? IsAround(at)) ? -Distance(at, reach) : Distance(at, reach);

    /// <summary>Whether a place may be inside or so near; only when it says no, that is sure.</summary>
    public bool IsNear(Vector2 at, float reach) => reach > FurthestReach || Signed(at, reach) < reach;

    /// <summary>
    /// The reverse of FindCell. In a grid 45 wide with cells of 8, cell 47 is column 2 of row 1,
    /// and its middle lies 20 and 12 from the corner.
    /// </summary>
    private Vector2 MiddleOf(int cell) => _corner + new Vector2(cell % _width + 0.5f, cell / _width + 0.5f) * _cell;

    private Cell? FindCell(Vector2 at)
    {
        var place = (at - _corner) / _cell;
        // Rounded down, not cut off, as -0.5 would otherwise become 0 and a place outside would
        // get the first cell.
        int x = (int)MathF.Floor(place.X), y = (int)MathF.Floor(place.Y);
        return x >= 0 && x < _width && y >= 0 && y * _width < _cells.Length ? _cells[y * _width + x] : null;
    }

    private float DistanceSquared(Vector2 at, int piece)
    {
        var step = _points[piece] - _points[piece - 1];
        var way = at - _points[piece - 1];
        // How far along the piece the nearest point lies, held between its ends. The tiny minimum
        // avoids dividing by 0 where two points coincide; the distance is then that to the point.
        var ratio = Maths.Clamp01(Vector2.Dot(way, step) / MathF.Max(step.LengthSquared, 1e-9f));
        return (way - step * ratio).LengthSquared;
    }

    /// <summary>
    /// Counts the pieces that cross the level of the place to its right; an odd number means
    /// inside. In a square from 0 to 10, the place (5, 5) has only the side at 10 to its right. No
    /// piece is added from the last point to the first, so the line must end where it began.
    /// </summary>
    private bool IsAround(Vector2 at)
    {
        var isInside = false;
        for (var i = 1; i < _points.Length; i++)
        {
            Vector2 a = _points[i - 1], b = _points[i];
            // A corner exactly at the level counts as below, so two pieces meeting there aren't
            // both counted by mistake. Level pieces fail the first test, which also keeps the
            // division from meeting 0.
            if (a.Y > at.Y != b.Y > at.Y && at.X < (b.X - a.X) * (at.Y - a.Y) / (b.Y - a.Y) + a.X)
            {
                isInside = !isInside;
            }
        }
        return isInside;
    }
}
