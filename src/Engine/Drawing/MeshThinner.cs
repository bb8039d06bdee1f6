using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Fewer triangles between the vertices of a mesh, and how far their surface is from the whole one, in metres.</summary>
internal sealed record ThinnedMesh(int[][] Triangles, float Error);

/// <summary>
/// Simplifies a mesh by removing the vertices that change its surface least, and keeps some of the steps for larger
/// distances. Borders between colours and textures stay in their place.
/// </summary>
internal sealed class MeshThinner
{
    private const int UsualFewest = 24;

    // What is left from one step to the next. Smaller steps come closer to what is allowed, but each is kept in memory.
    private const float Step = 0.8f;

    // How much a wrong normal, colour or bone counts, as a share of the mesh's size by which the surface would be off.
    private const float NormalShare = 0.01f;
    private const float ColorShare = 0.02f;
    private const float BoneShare = 0.03f;

    private readonly Mesh _mesh;
    private readonly bool _isShape;
    private readonly float _size;
    private readonly int[] _partOf;

    // The picture on it lies there as a map does on the ground, so no vertex is needed to hold it.
    private readonly bool _isMap;

    // Vertices at the same place share a point.
    private readonly int[] _pointOf;
    private readonly Vector3[] _places;
    private readonly Quadric[] _quadrics;

    // Goes up when a point changes; offers made before are stale then.
    private readonly int[] _stamps;
    private readonly bool[] _isFixed;

    // Three corners a triangle, each with its vertex; -1 when it is gone. Those at a point hang together.
    private readonly int[] _corners;
    private readonly int[] _next;
    private readonly int[] _first;
    private readonly PriorityQueue<(int From, int To, int Stamp), float> _offers = new();
    private readonly List<(int From, int To)> _moves = [];
    private int _count;
    private float _cost;

    private MeshThinner(Mesh mesh, bool isShape)
    {
        (_mesh, _isShape) = (mesh, isShape);
        _size = mesh.Bounds.Size.Length;
        _isMap = !isShape && IsMap(mesh);
        _count = CountTriangles(mesh);
        (_corners, _next, _partOf) = (new int[_count * 3], new int[_count * 3], new int[_count]);
        _pointOf = new int[mesh.Vertices.Length];
        // Rounded, as the same place may have slightly different coordinates.
        var hair = _size * 1e-5f;
        var points = new Dictionary<(int, int, int), int>(_pointOf.Length);
        for (var i = 0; i < _pointOf.Length; i++)
        {
            var place = mesh.Vertices[i] / hair;
            var key = ((int)MathF.Round(place.X), (int)MathF.Round(place.Y), (int)MathF.Round(place.Z));
            if (!points.TryGetValue(key, out _pointOf[i]))
            {
                points[key] = _pointOf[i] = points.Count;
            }
        }
        (_places, _quadrics, _stamps, _first) = (new Vector3[points.Count], new Quadric[points.Count], new int[points.Count], new int[points.Count]);
        for (var i = 0; i < _pointOf.Length; i++)
        {
            _places[_pointOf[i]] = mesh.Vertices[i];
        }
        _isFixed = new bool[points.Count];
        Array.Fill(_first, -1);
        LinkCorners(FindTwins());
        Weigh();
        for (var corner = 0; corner < _corners.Length; corner++)
        {
            if (_corners[corner] >= 0)
            {
                Offer(PointAt(corner), PointAt(After(corner)));
                Offer(PointAt(After(corner)), PointAt(corner));
            }
        }
    }

    /// <summary>Returns simpler and simpler meshes; none if the mesh can't become much simpler. Can run on any thread.</summary>
    /// <param name="isShape">Only the shape matters, not the look, as for a shadow. Such a mesh can be much simpler.</param>
    /// <param name="fewest">The number of triangles that are always left.</param>
    public static ThinnedMesh[] Thin(Mesh mesh, bool isShape = false, int fewest = UsualFewest)
    {
        if (CountTriangles(mesh) <= fewest)
        {
            return [];
        }
        var thinner = new MeshThinner(mesh, isShape);
        var levels = new List<ThinnedMesh>();
        for (var count = Next(); count >= fewest && thinner.Reduce(count); count = Next())
        {
            levels.Add(new ThinnedMesh(thinner.ToTriangles(), MathF.Sqrt(thinner._cost)));
        }
        return [.. levels];

        int Next() => (int)(thinner._count * Step);
    }

    public static int CountTriangles(Mesh mesh)
    {
        var corners = 0;
        foreach (var part in mesh.Triangles)
        {
            corners += part.Length;
        }
        return corners / 3;
    }

    // Seen from above, one coordinate grows to the east and the other to the north, everywhere as fast.
    private static bool IsMap(Mesh mesh)
    {
        var coordinates = mesh.GetTexCoords(0);
        if (coordinates.Length == 0)
        {
            return false;
        }
        var (first, place) = (coordinates[0], mesh.Vertices[0]);
        var across = Array.FindIndex(mesh.Vertices, vertex => vertex.X != place.X);
        var up = Array.FindIndex(mesh.Vertices, vertex => vertex.Z != place.Z);
        if (across < 0 || up < 0)
        {
            return false;
        }
        var scale = new Vector2((coordinates[across].X - first.X) / (mesh.Vertices[across].X - place.X), (coordinates[up].Y - first.Y) / (mesh.Vertices[up].Z - place.Z));
        for (var i = 0; i < coordinates.Length; i++)
        {
            var way = mesh.Vertices[i] - place;
            if (MathF.Abs(first.X + way.X * scale.X - coordinates[i].X) > 1e-4f || MathF.Abs(first.Y + way.Z * scale.Y - coordinates[i].Y) > 1e-4f)
            {
                return false;
            }
        }
        return scale is { X: not 0, Y: not 0 };
    }

    private static int Before(int corner) => corner % 3 == 0 ? corner + 2 : corner - 1;

    private static int After(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;

    private int PointAt(int corner) => _pointOf[_corners[corner]];

    private bool Reduce(int count)
    {
        while (_count > count)
        {
            if (!_offers.TryDequeue(out var offer, out var cost) || float.IsPositiveInfinity(cost))
            {
                return false;
            }
            if (offer.Stamp == _stamps[offer.From] + _stamps[offer.To] && CanGo(offer.From, offer.To))
            {
                _cost = MathF.Max(_cost, cost);
                Collapse(offer.From, offer.To);
            }
        }
        return true;
    }

    private int[][] ToTriangles()
    {
        var lengths = new int[_mesh.Triangles.Length];
        for (var i = 0; i < _partOf.Length; i++)
        {
            lengths[_partOf[i]] += _corners[i * 3] >= 0 ? 3 : 0;
        }
        var parts = Array.ConvertAll(lengths, static length => new int[length]);
        for (var i = _corners.Length - 3; i >= 0; i -= 3)
        {
            if (_corners[i] >= 0)
            {
                ref var end = ref lengths[_partOf[i / 3]];
                end -= 3;
                _corners.AsSpan(i, 3).CopyTo(parts[_partOf[i / 3]].AsSpan(end));
            }
        }
        return parts;
    }

    // For each vertex the first that stands at the same place and looks the same, so that no edge is seen where there is none.
    private int[] FindTwins()
    {
        var (twins, first, coordinates) = (new int[_pointOf.Length], new Dictionary<(int, int, Color32, float, float), int>(_pointOf.Length), _mesh.GetTexCoords(0));
        for (var i = 0; i < twins.Length; i++)
        {
            var way = _mesh.Normals.Length > 0 ? _mesh.Normals[i] * 50 : Vector3.Zero;
            var at = coordinates.Length > 0 ? coordinates[i] : default;
            var key = _isShape ? (_pointOf[i], 0, default, 0, 0) : (_pointOf[i], (int)MathF.Round(way.X) | (int)MathF.Round(way.Y) << 8 | (int)MathF.Round(way.Z) << 16, _mesh.Colors.Length > 0 ? _mesh.Colors[i] : default, at.X, at.Y);
            if (!first.TryGetValue(key, out twins[i]))
            {
                first[key] = twins[i] = i;
            }
        }
        return twins;
    }

    private void LinkCorners(int[] twins)
    {
        var at = 0;
        for (var part = 0; part < _mesh.Triangles.Length; part++)
        {
            var corners = _mesh.Triangles[part];
            for (var i = 0; i + 2 < corners.Length; i += 3, at += 3)
            {
                _partOf[at / 3] = part;
                int a = _pointOf[corners[i]], b = _pointOf[corners[i + 1]], c = _pointOf[corners[i + 2]];
                if (a == b || b == c || c == a)
                {
                    _corners[at] = _corners[at + 1] = _corners[at + 2] = -1;
                    _count--;
                    continue;
                }
                for (var corner = 0; corner < 3; corner++)
                {
                    _corners[at + corner] = twins[corners[i + corner]];
                    ref var first = ref _first[_pointOf[corners[i + corner]]];
                    (_next[at + corner], first) = (first, at + corner);
                }
            }
        }
    }

    // How far a place is from the planes of the triangles, and from the edges of colours and holes.
    private void Weigh()
    {
        var edges = new Dictionary<(int, int), int>(_corners.Length / 2);
        for (var i = 0; i < _corners.Length; i += 3)
        {
            if (_corners[i] < 0)
            {
                continue;
            }
            var (a, b, c) = (_places[PointAt(i)], _places[PointAt(i + 1)], _places[PointAt(i + 2)]);
            var normal = Vector3.Cross(b - a, c - a);
            var area = normal.Length * 0.5f;
            for (var corner = i; corner < i + 3; corner++)
            {
                _quadrics[PointAt(corner)].Add(normal.Normalized, a, area, area);
                int from = _corners[corner], to = _corners[After(corner)];
                // The neighbour goes the same way back, between the same vertices if they look the same.
                if (!edges.Remove((to, from)))
                {
                    edges[(from, to)] = corner;
                }
            }
        }
        foreach (var ((from, to), corner) in edges)
        {
            if (_isMap)
            {
                // Vertices at the border of the ground are fixed, as the next piece of ground begins there.
                (_isFixed[_pointOf[from]], _isFixed[_pointOf[to]]) = (true, true);
            }
            var (a, b) = (_places[_pointOf[from]], _places[_pointOf[to]]);
            var face = Vector3.Cross(b - a, _places[PointAt(Before(corner))] - a);
            var normal = Vector3.Cross(face, b - a).Normalized;
            // As much as the triangle beside it, however long that is.
            var weight = MathF.Max((b - a).LengthSquared, face.Length * 0.5f);
            _quadrics[_pointOf[from]].Add(normal, a, weight, 0);
            _quadrics[_pointOf[to]].Add(normal, a, weight, 0);
        }
    }

    private void Offer(int from, int to) => _offers.Enqueue((from, to, _stamps[from] + _stamps[to]), CostOf(from, to));

    private float CostOf(int from, int to)
    {
        var both = _quadrics[from];
        both.Add(_quadrics[to]);
        int a = _corners[_first[from]], b = _corners[_first[to]];
        var off = (_mesh.Normals.Length > 0 && !_isShape ? (_mesh.Normals[a] - _mesh.Normals[b]).LengthSquared * NormalShare * NormalShare : 0)
            + (_mesh.Colors.Length > 0 && !_isShape ? Square(_mesh.Colors[a].DifferenceTo(_mesh.Colors[b]) * ColorShare) : 0)
            + (_mesh.Weights.Length > 0 ? Square(_mesh.Weights[a].DifferenceTo(_mesh.Weights[b]) * BoneShare) : 0);
        return both.At(_places[to]) / MathF.Max(both.Area, 1e-12f) + off * _size * _size;

        static float Square(float x) => x * x;
    }

    /// <summary>Whether all that looks different at the one goes on at the other, nothing turns over, and no hole closes.</summary>
    private bool CanGo(int from, int to)
    {
        _moves.Clear();
        if (_isFixed[from])
        {
            return false;
        }
        var shared = 0;
        for (var corner = _first[from]; corner >= 0; corner = _next[corner])
        {
            var other = PointAt(After(corner)) == to ? After(corner) : PointAt(Before(corner)) == to ? Before(corner) : -1;
            if (other < 0)
            {
                continue;
            }
            shared++;
            var move = (_corners[corner], _corners[other]);
            if (!Suits(move.Item1, move.Item2) || FindMove(move.Item1) is var known and >= 0 && known != move.Item2)
            {
                return false;
            }
            _moves.Add(move);
        }
        if (shared == 0)
        {
            return false;
        }
        var common = 0;
        for (var corner = _first[from]; corner >= 0; corner = _next[corner])
        {
            int b = PointAt(After(corner)), c = PointAt(Before(corner));
            if (b == to || c == to)
            {
                continue;
            }
            if (FindMove(_corners[corner]) < 0 || !KeepsFacing(_places[from], _places[to], _places[b], _places[c]))
            {
                return false;
            }
            common += IsBeside(b, to) ? 1 : 0;
        }
        // Across their edge lie neighbours of both; each belongs to one triangle that goes and one that stays. Others must not.
        return common <= shared;
    }

    // Pictures on a surface would shift.
    private bool Suits(int from, int to)
    {
        var coordinates = _mesh.GetTexCoords(0);
        return _isShape || _isMap || coordinates.Length == 0 || (coordinates[from].X == coordinates[to].X && coordinates[from].Y == coordinates[to].Y);
    }

    private int FindMove(int from)
    {
        foreach (var move in _moves)
        {
            if (move.From == from)
            {
                return move.To;
            }
        }
        return -1;
    }

    private bool IsBeside(int point, int other)
    {
        for (var corner = _first[point]; corner >= 0; corner = _next[corner])
        {
            if (PointAt(After(corner)) == other || PointAt(Before(corner)) == other)
            {
                return true;
            }
        }
        return false;
    }

    private static bool KeepsFacing(Vector3 from, Vector3 to, Vector3 b, Vector3 c)
    {
        var side = c - b;
        Vector3 before = Vector3.Cross(side, from - b), after = Vector3.Cross(side, to - b);
        return Vector3.Dot(before, after) > 0.25f * before.Length * after.Length;
    }

    private void Collapse(int from, int to)
    {
        for (int corner = _first[from], next; corner >= 0; corner = next)
        {
            next = _next[corner];
            if (PointAt(After(corner)) == to || PointAt(Before(corner)) == to)
            {
                Remove(corner - corner % 3, from);
            }
            else
            {
                _corners[corner] = FindMove(_corners[corner]);
                (_next[corner], _first[to]) = (_first[to], corner);
            }
        }
        _first[from] = -1;
        _quadrics[to].Add(_quadrics[from]);
        _stamps[from]++;
        _stamps[to]++;
        for (var corner = _first[to]; corner >= 0; corner = _next[corner])
        {
            foreach (var neighbour in (ReadOnlySpan<int>)[PointAt(After(corner)), PointAt(Before(corner))])
            {
                Offer(neighbour, to);
                Offer(to, neighbour);
            }
        }
    }

    private void Remove(int triangle, int gone)
    {
        for (var corner = triangle; corner < triangle + 3; corner++)
        {
            var point = PointAt(corner);
            if (point == gone)
            {
                continue;
            }
            ref var link = ref _first[point];
            while (link != corner)
            {
                link = ref _next[link];
            }
            link = _next[corner];
        }
        _corners.AsSpan(triangle, 3).Fill(-1);
        _count--;
    }
}
