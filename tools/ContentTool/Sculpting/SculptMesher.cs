using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;

namespace ContentTool.Sculpting;

/// <summary>
/// Turns shapes into triangles: finds where the melted clay has its surface, puts a smooth skin there, and cuts it
/// along the edges of its colours, so that they are as clean as the shapes are.
/// </summary>
internal sealed class SculptMesher
{
    private const int Block = 6;

    // In metres: clay hides what lies so deep below its surface, even after it has lost triangles.
    private const float HidingDepth = 0.2f;

    private readonly SculptShape[] _shapes;
    private readonly SculptShape[] _solids;
    private readonly SculptShape[] _paints;
    private readonly IReadOnlyList<SculptBone> _bones;
    private readonly float _cell;
    private readonly float _blend;
    private readonly bool _hasCuts;
    private readonly int[] _boneOf;
    private readonly Bounds _bounds;

    private SculptMesher(IReadOnlyList<SculptShape> shapes, IReadOnlyList<SculptBone> bones, float cell)
    {
        (_shapes, _bones, _cell) = ([.. shapes], bones, cell);
        _solids = [.. shapes.Where(static shape => !shape.Paints)];
        _paints = [.. shapes.Where(static shape => shape.Paints)];
        _blend = shapes.Max(static shape => shape.Blend);
        _hasCuts = Array.Exists(_solids, static shape => shape.Cuts);
        _boneOf = bones.Count > 0 ? Array.ConvertAll(_solids, shape => MeshPart.IndexOf(bones, shape.Bone)) : [];
        _bounds = _solids[0].GetBounds();
        foreach (var shape in _solids.Where(static shape => !shape.Cuts))
        {
            _bounds.Encapsulate(shape.GetBounds());
        }
    }

    /// <summary>Makes the whole model in one piece, finer than it will be shown.</summary>
    public static MeshPart Make(SculptFile file)
    {
        // All clay melts together into one piece. Each shape apart is a piece of its own, with finer grains if it is small.
        var pieces = new List<(Look Look, SculptMesher Clay)>();
        var clay = file.Shapes.Where(static shape => !shape.IsApart).ToArray();
        var skin = clay.Any(static shape => !shape.Paints && !shape.Cuts) ? new SculptMesher(clay, file.Bones, file.Cell) : null;
        if (skin is not null)
        {
            pieces.Add((Look.Clay, skin));
        }
        var number = 0;
        foreach (var group in file.Shapes.Where(static shape => shape.IsApart).GroupBy(shape => shape.Piece.Length > 0 ? shape.Piece : "#" + number++))
        {
            var shapes = group.ToArray();
            var smallest = shapes.Where(static shape => !shape.Paints).Min(static shape => Thickness(shape));
            pieces.Add((shapes[0].Look, new SculptMesher(shapes, file.Bones, Math.Clamp(smallest * 0.6f, file.Cell * 0.55f, file.Cell))));
        }
        var made = new MeshPart[pieces.Count];
        Parallel.For(0, pieces.Count, i => made[i] = pieces[i].Clay.MakePiece(skin));
        Parallel.For(0, pieces.Count, i => FindHidden(made[i], pieces.Where((_, other) => other != i).Select(static piece => piece.Clay), file.IsGrounded));
        var whole = new MeshPart(0);
        for (var i = 0; i < made.Length; i++)
        {
            whole.Add(made[i], pieces[i].Look);
        }
        return whole;
    }

    // Marks triangles inside other clay, which are never seen. Long ones may come out of it between their corners.
    private static void FindHidden(MeshPart part, IEnumerable<SculptMesher> others, bool isGrounded)
    {
        part.Hidden.AddRange(part.Triangles.Chunk(3).Select(corners => isGrounded && Array.TrueForAll(corners, corner => part.Vertices[corner].Y < 0)));
        foreach (var other in others)
        {
            var isInside = part.Vertices.Select((vertex, i) => other.Hides(vertex, part.Weights[i])).ToArray();
            for (var i = 0; i < part.Triangles.Count; i += 3)
            {
                int a = part.Triangles[i], b = part.Triangles[i + 1], c = part.Triangles[i + 2];
                part.Hidden[i / 3] |= isInside[a] && isInside[b] && isInside[c] && IsHalfwayInside(a, b) && IsHalfwayInside(b, c) && IsHalfwayInside(c, a);
            }

            bool IsHalfwayInside(int a, int b) => other.Hides((part.Vertices[a] + part.Vertices[b]) * 0.5f, part.Weights[a]);
        }
    }

    // Clay hides a point for good only if it moves with the same bones.
    private bool Hides(Vector3 point, in BoneWeights weights)
    {
        if (!_bounds.Contains(point))
        {
            return false;
        }
        if (_bones.Count == 0)
        {
            return Distance(point) < -_cell * HidingDepth;
        }
        for (var i = 0; i < _solids.Length && weights.Weight0 > 0.99f && !_hasCuts; i++)
        {
            if (_boneOf[i] == weights.Bone0 && _solids[i].Distance(point) < -_cell * HidingDepth)
            {
                return true;
            }
        }
        return false;
    }

    private static float Thickness(SculptShape shape) => shape.Kind switch
    {
        ShapeKind.Tube => shape.Size.X,
        ShapeKind.Capsule => MathF.Min(shape.Size.X, shape.Size.Y),
        ShapeKind.Disc => MathF.Min(shape.Size.X, shape.Size.Y),
        ShapeKind.Ring => shape.Size.Y,
        _ => MathF.Min(shape.Size.X, MathF.Min(shape.Size.Y, shape.Size.Z)),
    };

    // A single round shape is made directly, without a search for its surface.
    private MeshPart MakePiece(SculptMesher? clay)
    {
        if (_shapes is not [var shape])
        {
            return MakeSkin();
        }
        var size = shape.Kind is ShapeKind.Ball ? shape.Size.Length : shape.Size.X;
        int Steps(float most, int least) => (int)Math.Clamp(most * MathF.Sqrt(size), least, 40);
        switch (shape.Kind)
        {
            case ShapeKind.Ball:
                return MeshPart.Ball(shape, _bones, Steps(14, 4), Steps(44, 6));
            case ShapeKind.Box:
                return MeshPart.Box(shape, _bones);
            case ShapeKind.Disc:
                return MeshPart.Disc(shape, _bones, Steps(44, 7));
            case ShapeKind.Ring:
                var count = Steps(52, 9);
                var circle = new Vector3[count];
                for (var i = 0; i < count; i++)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
                    circle[i] = shape.Position + shape.Turn * (new Vector3(cos, 0, sin) * shape.Size.X);
                }
                return MeshPart.Sweep(shape, _bones, circle, shape.Size.Y, true, 8);
            case ShapeKind.Capsule when shape.Size.X == shape.Size.Y:
                return MeshPart.Sweep(shape, _bones, [shape.Position, shape.End], size, false, Steps(36, 5));
            case ShapeKind.Tube:
                var line = shape.Hugs && clay is not null ? Array.ConvertAll(shape.Points, clay.OnSurface) : shape.Points;
                return MeshPart.Sweep(shape, _bones, line, size, false, Steps(36, 5));
            default:
                return MakeSkin();
        }
    }

    private Vector3 OnSurface(Vector3 point)
    {
        for (var step = 0; step < 6; step++)
        {
            point -= Slope(point) * Distance(point);
        }
        return point;
    }

    private float Distance(Vector3 point)
    {
        var distance = float.PositiveInfinity;
        foreach (var shape in _solids)
        {
            var own = shape.Distance(point);
            distance = shape.Cuts
                ? -Melt(-distance, own, shape.Blend)
                : Melt(distance, own, shape.Blend);
        }
        return distance;
    }

    // The smaller of the two distances, rounded where the shapes meet.
    private static float Melt(float a, float b, float blend)
    {
        if (blend <= 0 || float.IsInfinity(a))
        {
            return MathF.Min(a, b);
        }
        var h = MathF.Max(blend - MathF.Abs(a - b), 0) / blend;
        return MathF.Min(a, b) - h * h * blend * 0.25f;
    }

    private Vector3 Slope(Vector3 point)
    {
        var e = _cell * 0.35f;
        // Four corners of a tetrahedron tell as much as six neighbours.
        Vector3 a = new(1, -1, -1), b = new(-1, -1, 1), c = new(-1, 1, -1), d = new(1, 1, 1);
        return (a * Distance(point + a * e) + b * Distance(point + b * e) + c * Distance(point + c * e) + d * Distance(point + d * e)).Normalized;
    }

    // Finds the shape whose clay lies at a point, or the last sharp paint over it.
    private int RegionAt(Vector3 point)
    {
        for (var i = _paints.Length - 1; i >= 0; i--)
        {
            if (_paints[i].Fade == 0 && _paints[i].Distance(point) < 0)
            {
                return ColorId(_paints[i].Color);
            }
        }
        var (nearest, best) = (float.PositiveInfinity, 0);
        for (var i = 0; i < _solids.Length; i++)
        {
            if (!_solids[i].Cuts && _solids[i].Distance(point) is var distance && distance < nearest)
            {
                (nearest, best) = (distance, i);
            }
        }
        return ColorId(_solids[best].Color);
    }

    // Neighbours of one colour are one region.
    private static int ColorId(Color color)
    {
        Color32 c = color;
        return c.R | c.G << 8 | c.B << 16;
    }

    private Color32 ColorAt(int region, Vector3 point)
    {
        Color color = new Color32((byte)region, (byte)(region >> 8), (byte)(region >> 16));
        foreach (var paint in _paints)
        {
            if (paint.Fade > 0)
            {
                color = Color.Lerp(color, paint.Color.WithAlpha(1), Maths.SmoothStep(0, 1, (paint.Fade - paint.Distance(point)) / (2 * paint.Fade)) * paint.Color.A);
            }
        }
        return color;
    }

    private MeshPart MakeSkin()
    {
        var bounds = _bounds;
        bounds.Expand(_cell * 4 + _blend * 0.5f);
        int nx = (int)(bounds.Size.X / _cell) + 2, ny = (int)(bounds.Size.Y / _cell) + 2, nz = (int)(bounds.Size.Z / _cell) + 2;
        var field = Sample(bounds.Min, nx, ny, nz);

        var vertexOf = new int[nx * ny * nz];
        Array.Fill(vertexOf, -1);
        var cells = new List<(int Cell, Vector3 Place)>();
        for (var z = 0; z < nz - 1; z++)
        {
            for (var y = 0; y < ny - 1; y++)
            {
                for (var x = 0; x < nx - 1; x++)
                {
                    var cell = (z * ny + y) * nx + x;
                    if (Crossing(field, cell, nx, nx * ny, out var inside))
                    {
                        vertexOf[cell] = cells.Count;
                        cells.Add((cell, bounds.Min + (new Vector3(x, y, z) + inside) * _cell));
                    }
                }
            }
        }

        var part = new MeshPart(cells.Count);
        var regions = new int[cells.Count];
        Parallel.For(0, cells.Count, i =>
        {
            // Moves the vertices to the real surface, which was only estimated from the corners of the cell.
            var point = cells[i].Place;
            for (var step = 0; step < 2; step++)
            {
                point -= Slope(point) * Math.Clamp(Distance(point), -_cell * 0.5f, _cell * 0.5f);
            }
            part.Vertices[i] = point;
            part.Normals[i] = Slope(point);
            regions[i] = RegionAt(point);
            part.Colors[i] = ColorAt(regions[i], point);
            part.Weights[i] = WeightsAt(point);
        });
        Stitch(field, vertexOf, nx, ny, nz, part);
        Cut(part, regions);
        return part;
    }

    private float[] Sample(Vector3 corner, int nx, int ny, int nz)
    {
        var field = new float[nx * ny * nz];
        int bx = (nx + Block - 1) / Block, by = (ny + Block - 1) / Block, bz = (nz + Block - 1) / Block;
        Parallel.For(0, bx * by * bz, block =>
        {
            int x0 = block % bx * Block, y0 = block / bx % by * Block, z0 = block / (bx * by) * Block;
            int x1 = Math.Min(x0 + Block, nx), y1 = Math.Min(y0 + Block, ny), z1 = Math.Min(z0 + Block, nz);
            var middle = Distance(corner + new Vector3(x0 + x1 - 1, y0 + y1 - 1, z0 + z1 - 1) * (_cell * 0.5f));
            // The distance to a stretched ball is underestimated, so a block counts as empty only if it is far away.
            var isFar = MathF.Abs(middle) > Block * _cell * 2.2f + _blend;
            for (var z = z0; z < z1; z++)
            {
                for (var y = y0; y < y1; y++)
                {
                    for (var x = x0; x < x1; x++)
                    {
                        field[(z * ny + y) * nx + x] = isFar ? middle : Distance(corner + new Vector3(x, y, z) * _cell);
                    }
                }
            }
        });
        return field;
    }

    // Whether the surface passes through a cell, and the middle of the points where it crosses the cell's edges.
    private static bool Crossing(float[] field, int cell, int dy, int dz, out Vector3 middle)
    {
        middle = default;
        Span<float> corners = stackalloc float[8];
        var mask = 0;
        for (var i = 0; i < 8; i++)
        {
            corners[i] = field[cell + (i & 1) + (i >> 1 & 1) * dy + (i >> 2) * dz];
            mask |= corners[i] < 0 ? 1 << i : 0;
        }
        if (mask is 0 or 255)
        {
            return false;
        }
        var count = 0;
        for (var i = 0; i < 8; i++)
        {
            for (var axis = 1; axis < 8; axis <<= 1)
            {
                var j = i | axis;
                if (j == i || corners[i] < 0 == corners[j] < 0)
                {
                    continue;
                }
                var t = corners[i] / (corners[i] - corners[j]);
                middle += new Vector3(i & 1, i >> 1 & 1, i >> 2) + new Vector3(axis == 1 ? t : 0, axis == 2 ? t : 0, axis == 4 ? t : 0);
                count++;
            }
        }
        middle /= count;
        return true;
    }

    // Each edge of the grid that the surface crosses joins the four cells around it.
    private static void Stitch(float[] field, int[] vertexOf, int nx, int ny, int nz, MeshPart part)
    {
        int[] steps = [1, nx, nx * ny];
        for (var z = 1; z < nz - 1; z++)
        {
            for (var y = 1; y < ny - 1; y++)
            {
                for (var x = 1; x < nx - 1; x++)
                {
                    var at = (z * ny + y) * nx + x;
                    for (var axis = 0; axis < 3; axis++)
                    {
                        bool isIn = field[at] < 0, isNextIn = field[at + steps[axis]] < 0;
                        if (isIn == isNextIn)
                        {
                            continue;
                        }
                        int u = steps[(axis + 1) % 3], v = steps[(axis + 2) % 3];
                        int a = vertexOf[at - u - v], b = vertexOf[at - v], c = vertexOf[at], d = vertexOf[at - u];
                        if (a < 0 || b < 0 || c < 0 || d < 0)
                        {
                            continue;
                        }
                        // Split along the shorter way across, for rounder shapes.
                        if (!isIn)
                        {
                            (b, d) = (d, b);
                        }
                        if (Vector3.DistanceSquared(part.Vertices[a], part.Vertices[c]) < Vector3.DistanceSquared(part.Vertices[b], part.Vertices[d]))
                        {
                            part.Triangles.AddRange([a, b, c, a, c, d]);
                        }
                        else
                        {
                            part.Triangles.AddRange([a, b, d, b, c, d]);
                        }
                    }
                }
            }
        }
    }

    // Triangles that reach over the edge of a colour are cut there, and each side keeps its own.
    private void Cut(MeshPart part, int[] regions)
    {
        var regionOf = new List<int>(regions);
        var middles = new Dictionary<(int, int), Vector3>();
        var twins = new Dictionary<(Vector3, int), int>();
        var triangles = part.Triangles.ToArray();
        part.Triangles.Clear();

        int Twin(Vector3 point, int region)
        {
            if (!twins.TryGetValue((point, region), out var index))
            {
                twins[(point, region)] = index = part.Add(point, Slope(point), ColorAt(region, point), WeightsAt(point));
                regionOf.Add(region);
            }
            return index;
        }

        Vector3 Middle(int a, int b)
        {
            var key = a < b ? (a, b) : (b, a);
            if (!middles.TryGetValue(key, out var point))
            {
                Vector3 from = part.Vertices[key.Item1], to = part.Vertices[key.Item2];
                for (var step = 0; step < 7; step++)
                {
                    point = (from + to) * 0.5f;
                    if (RegionAt(point) == regionOf[key.Item1])
                    {
                        from = point;
                    }
                    else
                    {
                        to = point;
                    }
                }
                middles[key] = point = (from + to) * 0.5f;
            }
            return point;
        }

        for (var i = 0; i < triangles.Length; i += 3)
        {
            int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            int ra = regionOf[a], rb = regionOf[b], rc = regionOf[c];
            if (ra == rb && rb == rc)
            {
                part.Triangles.AddRange([a, b, c]);
                continue;
            }
            if (ra != rb && rb != rc && ra != rc)
            {
                // Three colours meet: each gets the corner up to the middle.
                var center = (part.Vertices[a] + part.Vertices[b] + part.Vertices[c]) / 3;
                Vector3 ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
                part.Triangles.AddRange([a, Twin(ab, ra), Twin(center, ra), a, Twin(center, ra), Twin(ca, ra)]);
                part.Triangles.AddRange([b, Twin(bc, rb), Twin(center, rb), b, Twin(center, rb), Twin(ab, rb)]);
                part.Triangles.AddRange([c, Twin(ca, rc), Twin(center, rc), c, Twin(center, rc), Twin(bc, rc)]);
                continue;
            }
            // Turn it so that the corner that stands alone comes first.
            while (regionOf[b] != regionOf[c])
            {
                (a, b, c) = (b, c, a);
            }
            Vector3 toB = Middle(a, b), toC = Middle(a, c);
            int alone = regionOf[a], others = regionOf[b];
            part.Triangles.AddRange([a, Twin(toB, alone), Twin(toC, alone)]);
            part.Triangles.AddRange([Twin(toB, others), b, c, Twin(toB, others), c, Twin(toC, others)]);
        }
    }

    private BoneWeights WeightsAt(Vector3 point) => MeshPart.Weigh(_solids, _bones, point);
}
