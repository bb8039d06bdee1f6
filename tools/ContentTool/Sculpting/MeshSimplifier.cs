using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Numbers;

namespace ContentTool.Sculpting;

/// <summary>
/// Removes triangles of a mesh where nobody sees it: first the edges whose loss changes the surface least. The borders between colours
/// stay where they are, and pieces that are too small to be seen vanish as a whole.
/// </summary>
internal sealed class MeshSimplifier
{
    // A wrong normal, colour or bone counts like a surface that is off by this part of the mesh's size.
    private const float NormalShare = 0.002f;
    private const float ColorShare = 0.02f;
    private const float BoneShare = 0.03f;

    // Surfaces inside other pieces may be off by this part, as long as they don't come out.
    private const float HiddenShare = 0.03f;

    private readonly List<Vector3> _normals = [];
    private readonly List<Color32> _colors = [];
    private readonly List<BoneWeights> _weights = [];
    private readonly List<Look> _looks = [];

    // Vertices at one place that differ only in colour share a point.
    private readonly List<int> _pointOf = [];
    private readonly List<Vector3> _places = [];
    private readonly Quadric[] _quadrics;

    // Counts the changes of each point: offers that were made before the last change are outdated.
    private readonly int[] _stamps;

    // How many colours meet at each point.
    private readonly int[] _sides;

    // Three corners for each triangle, each with its vertex; -1 when the triangle is gone. The corners at a point form a ring.
    private readonly int[] _corners;
    private readonly List<bool> _hidden;
    private readonly int[] _next;
    private readonly int[] _first;

    // For each point, one point that stands for everything connected with it.
    private readonly int[] _lumpOf;
    private readonly PriorityQueue<(int A, int B, int Stamp), float> _queue = new();
    private readonly float _size;

    // Kept between calls, so that they make no garbage.
    private readonly List<int> _around = [];
    private readonly List<(int From, int To)> _moves = [];
    private readonly HashSet<int> _neighbours = [];

    public MeshSimplifier(MeshPart mesh)
    {
        var bounds = new Bounds(mesh.Vertices[0], Vector3.Zero);
        foreach (var vertex in mesh.Vertices)
        {
            bounds.Encapsulate(vertex);
        }
        _size = bounds.Size.Length;
        var known = new Dictionary<(int, Color32, Look), int>();
        var points = new Dictionary<(int, int, int), List<int>>();
        var vertexOf = new int[mesh.Vertices.Count];
        for (var i = 0; i < vertexOf.Length; i++)
        {
            if (mesh.Pieces.BinarySearch(i) >= 0)
            {
                // Pieces may touch without being connected.
                points.Clear();
            }
            var point = PointNear(mesh.Vertices[i], points);
            var key = (point, mesh.Colors[i], mesh.Looks[i]);
            if (!known.TryGetValue(key, out vertexOf[i]))
            {
                known[key] = vertexOf[i] = _pointOf.Count;
                _pointOf.Add(point);
                _normals.Add(mesh.Normals[i]);
                _colors.Add(mesh.Colors[i]);
                _weights.Add(mesh.Weights[i]);
                _looks.Add(mesh.Looks[i]);
            }
        }
        _corners = [.. mesh.Triangles.Select(vertex => vertexOf[vertex])];
        _next = new int[_corners.Length];
        _first = new int[_places.Count];
        _quadrics = new Quadric[_places.Count];
        _stamps = new int[_places.Count];
        _sides = new int[_places.Count];
        _lumpOf = [.. Enumerable.Range(0, _places.Count)];
        Array.Fill(_first, -1);
        _hidden = mesh.Hidden;
        LinkCorners();
        Weigh();
        for (var point = 0; point < _places.Count; point++)
        {
            _sides[point] = CountSides(point);
        }
        OfferAll();
        OfferLumps();
    }

    public int TriangleCount { get; private set; }

    /// <summary>Removes triangles until only so many are left, and then more as long as the surface stays within the tolerance.</summary>
    public void Reduce(int triangles, float tolerance = 0)
    {
        for (var round = 0; round < 4; round++)
        {
            while (_queue.TryPeek(out var edge, out var cost) && (TriangleCount > triangles || cost <= tolerance * tolerance))
            {
                _queue.Dequeue();
                if (edge.B < 0)
                {
                    RemoveLump(edge.A);
                }
                else if (edge.Stamp == _stamps[edge.A] + _stamps[edge.B] && _first[edge.A] >= 0 && _first[edge.B] >= 0)
                {
                    Collapse(edge.A, edge.B);
                }
            }
            if (TriangleCount <= triangles)
            {
                return;
            }
            // Edges whose neighbours were in the way may be removed now.
            OfferAll();
        }
    }

    public MeshPart ToPart()
    {
        var part = new MeshPart(0);
        var vertexOf = new Dictionary<int, int>();
        foreach (var vertex in _corners)
        {
            if (vertex < 0)
            {
                continue;
            }
            if (!vertexOf.TryGetValue(vertex, out var index))
            {
                vertexOf[vertex] = index = part.Add(_places[_pointOf[vertex]], _normals[vertex], _colors[vertex], _weights[vertex]);
                part.Looks.Add(_looks[vertex]);
            }
            part.Triangles.Add(index);
        }
        return part;
    }

    // Places that were computed twice may differ by rounding errors: nearly the same counts as the same.
    private int PointNear(Vector3 place, Dictionary<(int, int, int), List<int>> points)
    {
        var hair = _size * 5e-6f;
        (int, int, int) Box(float x, float y, float z)
            => ((int)MathF.Floor((place.X + x) / (hair * 4)), (int)MathF.Floor((place.Y + y) / (hair * 4)), (int)MathF.Floor((place.Z + z) / (hair * 4)));
        for (var i = 0; i < 8; i++)
        {
            foreach (var point in points.GetValueOrDefault(Box((i & 1) == 0 ? -hair : hair, (i & 2) == 0 ? -hair : hair, (i & 4) == 0 ? -hair : hair)) ?? [])
            {
                if (Vector3.Distance(_places[point], place) <= hair)
                {
                    return point;
                }
            }
        }
        (CollectionsMarshal.GetValueRefOrAddDefault(points, Box(0, 0, 0), out _) ??= []).Add(_places.Count);
        _places.Add(place);
        return _places.Count - 1;
    }

    private int PointAt(int corner) => _pointOf[_corners[corner]];

    private static int Before(int corner) => corner % 3 == 0 ? corner + 2 : corner - 1;

    private static int After(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;

    private void LinkCorners()
    {
        for (var i = 0; i < _corners.Length; i += 3)
        {
            int a = PointAt(i), b = PointAt(i + 1), c = PointAt(i + 2);
            if (a == b || b == c || c == a)
            {
                _corners[i] = _corners[i + 1] = _corners[i + 2] = -1;
                continue;
            }
            TriangleCount++;
            for (var corner = i; corner < i + 3; corner++)
            {
                ref var first = ref _first[PointAt(corner)];
                if (first < 0)
                {
                    first = _next[corner] = corner;
                }
                else
                {
                    (_next[corner], _next[first]) = (_next[first], corner);
                }
            }
            Union(a, b);
            Union(b, c);
        }
    }

    private int LumpOf(int point)
    {
        while (_lumpOf[point] != point)
        {
            point = _lumpOf[point] = _lumpOf[_lumpOf[point]];
        }
        return point;
    }

    private void Union(int a, int b) => _lumpOf[LumpOf(a)] = LumpOf(b);

    // Measures what moving a point costs: its distance from the planes of its triangles, and from borders of colours and holes.
    private void Weigh()
    {
        var edges = new Dictionary<(int, int), int>();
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
                _quadrics[PointAt(corner)].Add(normal.Normalized, a, area * (_hidden[i / 3] ? HiddenShare : 1), area);
                int from = _corners[corner], to = _corners[After(corner)];
                // The neighbouring triangle has the same edge the other way round, with the same vertices if both have one colour.
                if (!edges.Remove((to, from)))
                {
                    edges[(from, to)] = corner;
                }
            }
        }
        foreach (var ((from, to), corner) in edges)
        {
            var (a, b) = (_places[_pointOf[from]], _places[_pointOf[to]]);
            var third = _places[PointAt(Before(corner))];
            var normal = Vector3.Cross(Vector3.Cross(b - a, third - a), b - a).Normalized;
            var weight = (b - a).LengthSquared * (_hidden[corner / 3] ? HiddenShare : 1);
            _quadrics[_pointOf[from]].Add(normal, a, weight, 0);
            _quadrics[_pointOf[to]].Add(normal, a, weight, 0);
        }
    }

    private List<int> CornersAt(int point)
    {
        _around.Clear();
        var first = _first[point];
        if (first < 0)
        {
            return _around;
        }
        // Corners of removed triangles are taken out of the ring.
        var before = first;
        var corner = _next[first];
        while (true)
        {
            var isLast = corner == first;
            if (_corners[corner] < 0)
            {
                _next[before] = _next[corner];
            }
            else
            {
                _around.Add(corner);
                before = corner;
            }
            if (isLast)
            {
                break;
            }
            corner = _next[corner];
        }
        _first[point] = _around.Count > 0 ? before : -1;
        return _around;
    }

    private int CountSides(int point)
    {
        var corners = CornersAt(point);
        var count = 0;
        for (var i = 0; i < corners.Count; i++)
        {
            var isNew = true;
            for (var j = 0; j < i && isNew; j++)
            {
                isNew = _corners[corners[j]] != _corners[corners[i]];
            }
            count += isNew ? 1 : 0;
        }
        return count;
    }

    private void OfferAll()
    {
        for (var i = 0; i < _corners.Length; i++)
        {
            if (_corners[i] >= 0 && PointAt(i) is var a && PointAt(After(i)) is var b && (a < b || _sides[a] > 1 || _sides[b] > 1))
            {
                Offer(a, b);
            }
        }
    }

    private void Offer(int a, int b) => _queue.Enqueue((a, b, _stamps[a] + _stamps[b]), CostOf(a, b, out _));

    private float CostOf(int a, int b, out Vector3 place)
    {
        var both = _quadrics[a];
        both.Add(_quadrics[b]);
        place = _sides[a] > _sides[b] ? _places[a] : _sides[a] < _sides[b] ? _places[b] : both.Lowest(_places[a], _places[b]);
        var (first, second) = (VertexAt(a), VertexAt(b));
        if (first < 0 || second < 0)
        {
            return float.PositiveInfinity;
        }
        var share = MathF.Min(_quadrics[a].Seen, _quadrics[b].Seen) / MathF.Max(both.Area, 1e-12f);
        var turn = (_normals[first] - _normals[second]).LengthSquared * share * NormalShare * NormalShare;
        var paint = _sides[a] == 1 && _sides[b] == 1 && share > 0 ? _colors[first].DifferenceTo(_colors[second]) * ColorShare : 0;
        var pull = _weights[first].DifferenceTo(_weights[second]) * BoneShare;
        return both.At(place) / MathF.Max(both.Area, 1e-12f) + (turn + paint * paint + pull * pull) * _size * _size;
    }

    private int VertexAt(int point)
    {
        if (_first[point] >= 0 && _corners[_first[point]] < 0)
        {
            CornersAt(point);
        }
        return _first[point] >= 0 ? _corners[_first[point]] : -1;
    }

    // Pieces that are connected with nothing can't lose their last edges, but small ones may vanish as a whole.
    private void OfferLumps()
    {
        var lumps = new Dictionary<int, (float Area, Bounds Bounds)>();
        for (var i = 0; i < _corners.Length; i += 3)
        {
            if (_corners[i] < 0)
            {
                continue;
            }
            var (a, b, c) = (_places[PointAt(i)], _places[PointAt(i + 1)], _places[PointAt(i + 2)]);
            ref var lump = ref CollectionsMarshal.GetValueRefOrAddDefault(lumps, LumpOf(PointAt(i)), out var isKnown);
            lump.Bounds = isKnown ? lump.Bounds : new Bounds(a, Vector3.Zero);
            lump.Bounds.Encapsulate(a);
            lump.Bounds.Encapsulate(b);
            lump.Bounds.Encapsulate(c);
            lump.Area += _hidden[i / 3] ? 0 : Vector3.Cross(b - a, c - a).Length * 0.5f;
        }
        foreach (var (lump, (area, bounds)) in lumps)
        {
            // A rod is missed sooner than a ball of the same thickness. Eyes and lamps are looked at, so they count more.
            var thickness = area / (MathF.Tau * MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z)));
            var weight = _looks[_corners[_first[lump]]] == Look.Clay ? 0.5f : 2;
            _queue.Enqueue((lump, -1, 0), thickness * MathF.Sqrt(area) * 0.28f * weight);
        }
    }

    private void RemoveLump(int lump)
    {
        var triangles = Enumerable.Range(0, _corners.Length / 3).Where(i => _corners[i * 3] >= 0 && LumpOf(PointAt(i * 3)) == lump).ToList();
        // At least one piece must stay.
        if (triangles.Count < TriangleCount)
        {
            triangles.ForEach(i => Remove(i * 3));
        }
    }

    private void Remove(int corner)
    {
        corner -= corner % 3;
        _corners[corner] = _corners[corner + 1] = _corners[corner + 2] = -1;
        TriangleCount--;
    }

    private void Collapse(int a, int b)
    {
        // The point with fewer colours is removed.
        if (_sides[a] > _sides[b])
        {
            (a, b) = (b, a);
        }
        CostOf(a, b, out var place);
        if (!CanGo(a, b) || !KeepsFacing(a, b, place) || !KeepsFacing(b, a, place))
        {
            return;
        }
        if (_sides[a] == _sides[b])
        {
            Mix(a, b, place);
        }
        foreach (var corner in CornersAt(a))
        {
            if (PointAt(After(corner)) == b || PointAt(Before(corner)) == b)
            {
                Remove(corner);
            }
            else
            {
                _corners[corner] = _moves.Find(move => move.From == _corners[corner]).To;
            }
        }
        // The rings of both points become one.
        (_next[_first[a]], _next[_first[b]]) = (_next[_first[b]], _next[_first[a]]);
        _first[a] = -1;
        _places[b] = place;
        _quadrics[b].Add(_quadrics[a]);
        _stamps[b]++;
        _sides[b] = CountSides(b);
        _neighbours.Clear();
        foreach (var corner in CornersAt(b).ToArray())
        {
            _neighbours.Add(PointAt(After(corner)));
            _neighbours.Add(PointAt(Before(corner)));
        }
        foreach (var neighbour in _neighbours)
        {
            Offer(neighbour, b);
        }
    }

    // Each colour of the one point must go on at the other, and they may share no neighbours except across their edge.
    private bool CanGo(int a, int b)
    {
        _moves.Clear();
        _neighbours.Clear();
        var shared = 0;
        var corners = CornersAt(a);
        if (corners.Count == 0)
        {
            return false;
        }
        foreach (var corner in corners)
        {
            _neighbours.Add(PointAt(After(corner)));
            _neighbours.Add(PointAt(Before(corner)));
            var other = PointAt(After(corner)) == b ? After(corner) : PointAt(Before(corner)) == b ? Before(corner) : -1;
            if (other < 0)
            {
                continue;
            }
            shared++;
            var move = (_corners[corner], _corners[other]);
            if (_moves.Exists(known => known.From == move.Item1 && known.To != move.Item2))
            {
                return false;
            }
            _moves.Add(move);
        }
        foreach (var corner in corners)
        {
            if (PointAt(After(corner)) != b && PointAt(Before(corner)) != b && !_moves.Exists(move => move.From == _corners[corner]))
            {
                return false;
            }
        }
        // What is still in the set after this belongs to only one of them.
        var before = _neighbours.Count;
        foreach (var corner in CornersAt(b))
        {
            _neighbours.Remove(PointAt(After(corner)));
            _neighbours.Remove(PointAt(Before(corner)));
        }
        return shared > 0 && before - _neighbours.Count <= shared;
    }

    // No remaining triangle may turn over or become a needle.
    private bool KeepsFacing(int moved, int other, Vector3 place)
    {
        foreach (var corner in CornersAt(moved))
        {
            int b = PointAt(After(corner)), c = PointAt(Before(corner));
            if (b == other || c == other)
            {
                continue;
            }
            var side = _places[c] - _places[b];
            var before = Vector3.Cross(side, _places[moved] - _places[b]);
            var after = Vector3.Cross(side, place - _places[b]);
            if (Vector3.Dot(before, after) < 0.25f * before.Length * after.Length || Vector3.Dot(after, _normals[_corners[corner]]) < 0.15f * after.Length
                || after.Length < 1e-4f * side.LengthSquared)
            {
                return false;
            }
        }
        return true;
    }

    private void Mix(int a, int b, Vector3 place)
    {
        var way = _places[b] - _places[a];
        var ratio = Maths.Clamp01(Vector3.Dot(place - _places[a], way) / MathF.Max(way.LengthSquared, 1e-12f));
        // The normals of larger faces count more, so that those keep their light.
        var share = (_quadrics[b].Seen + 1e-12f) / (_quadrics[a].Seen + _quadrics[b].Seen + 2e-12f);
        foreach (var (from, to) in _moves)
        {
            _normals[to] = Vector3.Lerp(_normals[from], _normals[to], share).Normalized;
            _colors[to] = Color.Lerp(_colors[from], _colors[to], ratio);
            _weights[to] = ratio < 0.5f ? _weights[from] : _weights[to];
        }
    }
}
