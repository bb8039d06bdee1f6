using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace ContentTool.Sculpting;

/// <summary>A piece of a model while it is being made.</summary>
internal sealed class MeshPart
{
    /// <summary>In metres: the clay of a bone that is further away than the nearest by no more than this still moves the skin.</summary>
    private const float JointSoftness = 0.09f;

    public MeshPart(int count)
    {
        Vertices = [.. new Vector3[count]];
        Normals = [.. new Vector3[count]];
        Colors = [.. new Color32[count]];
        Weights = [.. new BoneWeights[count]];
    }

    public List<Vector3> Vertices { get; }
    public List<Vector3> Normals { get; }
    public List<Color32> Colors { get; }
    public List<BoneWeights> Weights { get; }
    public List<Look> Looks { get; } = [];

    /// <summary>The first vertex of each piece that was added.</summary>
    public List<int> Pieces { get; } = [];

    /// <summary>For each triangle, whether it lies inside another piece.</summary>
    public List<bool> Hidden { get; } = [];
    public List<int> Triangles { get; } = [];

    public int Add(Vector3 vertex, Vector3 normal, Color32 color, BoneWeights weights)
    {
        Vertices.Add(vertex);
        Normals.Add(normal);
        Colors.Add(color);
        Weights.Add(weights);
        return Vertices.Count - 1;
    }

    public void Add(MeshPart other, Look look)
    {
        var first = Vertices.Count;
        Pieces.Add(first);
        Vertices.AddRange(other.Vertices);
        Normals.AddRange(other.Normals);
        Colors.AddRange(other.Colors);
        Weights.AddRange(other.Weights);
        Hidden.AddRange(other.Hidden);
        Looks.AddRange(Enumerable.Repeat(look, other.Vertices.Count));
        Triangles.AddRange(other.Triangles.Select(index => index + first));
    }

    /// <summary>A smooth ball. Its poles lie along z, where eyes and noses look.</summary>
    public static MeshPart Ball(SculptShape shape, IReadOnlyList<SculptBone> bones, int rings, int segments)
        => Grid(shape, bones, rings, segments, (row, column) =>
        {
            var (sinV, cosV) = row == 0 || row == rings ? (0, row == 0 ? 1 : -1) : MathF.SinCos(MathF.PI * row / rings);
            var (sinU, cosU) = MathF.SinCos(MathF.Tau * column / segments);
            var way = new Vector3(sinV * cosU, sinV * sinU, -cosV);
            var normal = new Vector3(way.X / shape.Size.X, way.Y / shape.Size.Y, way.Z / shape.Size.Z).Normalized;
            return (shape.Position + shape.Turn * Vector3.Scale(way, shape.Size), shape.Turn * normal);
        });

    /// <summary>A flat cylinder with round edges.</summary>
    public static MeshPart Disc(SculptShape shape, IReadOnlyList<SculptBone> bones, int segments)
    {
        const int bend = 3;
        var edge = MathF.Min(shape.Round, MathF.Min(shape.Size.X, shape.Size.Y));
        // The rows run down the side: middle of the top, round edge, round edge, middle of the bottom.
        return Grid(shape, bones, 2 * bend + 3, segments, (row, column) =>
        {
            var isTop = row <= bend + 1;
            var angle = Maths.Clamp01((isTop ? row - 1 : row - bend - 2) / (float)bend) * MathF.PI / 2 + (isTop ? 0 : MathF.PI / 2);
            var (sin, cos) = MathF.SinCos(angle);
            var isMiddle = row == 0 || row == 2 * bend + 3;
            var radius = isMiddle ? 0 : shape.Size.X - edge + edge * sin;
            var height = (shape.Size.Y - edge) * (isTop ? 1 : -1) + edge * cos;
            var (sinU, cosU) = MathF.SinCos(MathF.Tau * column / segments);
            return (shape.Position + shape.Turn * new Vector3(radius * cosU, height, radius * sinU), shape.Turn * new Vector3(sin * cosU, cos, sin * sinU));
        });
    }

    /// <summary>A box with round edges.</summary>
    public static MeshPart Box(SculptShape shape, IReadOnlyList<SculptBone> bones)
    {
        const int bend = 2;
        var round = MathF.Min(shape.Round, MathF.Min(shape.Size.X, MathF.Min(shape.Size.Y, shape.Size.Z)));
        var inner = shape.Size - Vector3.One * round;
        // Each corner is an eighth of a ball; the flat sides lie between them.
        return Grid(shape, bones, 2 * bend + 3, 4 * (bend + 1), (row, column) =>
        {
            var isTop = row <= bend + 1;
            var (sinV, cosV) = MathF.SinCos((Math.Clamp(isTop ? row - 1 : row - bend - 2, 0, bend) / (float)bend + (isTop ? 0 : 1)) * MathF.PI / 2);
            var corner = column / (bend + 1) % 4;
            var (sinU, cosU) = MathF.SinCos((corner + column % (bend + 1) / (float)bend) * MathF.PI / 2);
            var normal = new Vector3(sinV * cosU, cosV, sinV * sinU);
            var middle = row == 0 || row == 2 * bend + 3 ? 0 : 1;
            var point = new Vector3(inner.X * (corner is 0 or 3 ? 1 : -1) * middle, inner.Y * (isTop ? 1 : -1), inner.Z * (corner < 2 ? 1 : -1) * middle);
            return (shape.Position + shape.Turn * (point + normal * round), shape.Turn * normal);
        });
    }

    /// <summary>A round line along points, closed in itself or with round ends.</summary>
    public static MeshPart Sweep(SculptShape shape, IReadOnlyList<SculptBone> bones, IReadOnlyList<Vector3> points, float radius, bool isClosed, int segments)
    {
        const int cap = 2;
        var rows = isClosed ? points.Count : points.Count - 1 + 2 * cap;
        Vector3 At(int i) => isClosed ? points[(i + points.Count) % points.Count] : points[Math.Clamp(i, 0, points.Count - 1)];
        var sides = new Vector3[points.Count];
        var side = Vector3.Cross(At(1) - At(0), MathF.Abs((At(1) - At(0)).Normalized.Y) > 0.9f ? Vector3.Right : Vector3.Up).Normalized;
        for (var i = 0; i < points.Count; i++)
        {
            var along = (At(i + 1) - At(i - 1)).Normalized;
            sides[i] = side = (side - along * Vector3.Dot(side, along)).Normalized;
        }
        return Grid(shape, bones, rows, segments, (row, column) =>
        {
            var i = isClosed ? row % points.Count : Math.Clamp(row - cap, 0, points.Count - 1);
            var along = (At(i + 1) - At(i - 1)).Normalized;
            // Past the ends the line closes as half a ball.
            var beyond = isClosed ? 0 : row < cap ? (row - cap) / (float)cap : MathF.Max(0, row - cap - points.Count + 1) / cap;
            var (sin, cos) = MathF.SinCos(beyond * MathF.PI / 2);
            var (sinU, cosU) = MathF.SinCos(MathF.Tau * column / segments);
            var normal = (sides[i] * cosU + Vector3.Cross(along, sides[i]) * sinU) * cos + along * sin;
            return (points[i] + normal * radius, normal);
        });
    }

    // Columns go round; the first and the last row may be a point each.
    private static MeshPart Grid(SculptShape shape, IReadOnlyList<SculptBone> bones, int rows, int columns, Func<int, int, (Vector3 Point, Vector3 Normal)> place)
    {
        var part = new MeshPart(0);
        var weights = Weigh([shape], bones, shape.Position);
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var (point, normal) = place(row, column);
                part.Add(point, normal, shape.Color, weights);
            }
        }
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                int a = row * columns + column, next = row * columns + (column + 1) % columns;
                part.AddFacing(a, next, next + columns);
                part.AddFacing(a, next + columns, a + columns);
            }
        }
        return part;
    }

    // Adds a triangle, turned to the side to which its normals look. One without an area is left out.
    private void AddFacing(int a, int b, int c)
    {
        var facing = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
        if (facing.LengthSquared > 1e-16f)
        {
            Triangles.AddRange(Vector3.Dot(facing, Normals[a] + Normals[b] + Normals[c]) > 0 ? [a, b, c] : [a, c, b]);
        }
    }

    /// <summary>How much each bone moves the skin at a point.</summary>
    public static BoneWeights Weigh(IReadOnlyList<SculptShape> shapes, IReadOnlyList<SculptBone> bones, Vector3 point)
    {
        if (bones.Count == 0)
        {
            return default;
        }
        Span<float> near = stackalloc float[bones.Count];
        near.Fill(float.PositiveInfinity);
        var nearest = float.PositiveInfinity;
        foreach (var shape in shapes)
        {
            var bone = IndexOf(bones, shape.Bone);
            if (!shape.Cuts && shape.Distance(point) is var distance)
            {
                near[bone] = MathF.Min(near[bone], distance);
                nearest = MathF.Min(nearest, distance);
            }
        }
        Span<(int Bone, float Weight)> best = stackalloc (int, float)[4];
        for (var bone = 0; bone < near.Length; bone++)
        {
            var pull = MathF.Max(0, 1 - (near[bone] - nearest) / JointSoftness);
            var next = (Bone: bone, Weight: pull * pull);
            for (var i = 0; i < 4; i++)
            {
                if (next.Weight > best[i].Weight)
                {
                    (best[i], next) = (next, best[i]);
                }
            }
        }
        var sum = best[0].Weight + best[1].Weight + best[2].Weight + best[3].Weight;
        return new BoneWeights
        {
            Bone0 = best[0].Bone, Weight0 = best[0].Weight / sum,
            Bone1 = best[1].Bone, Weight1 = best[1].Weight / sum,
            Bone2 = best[2].Bone, Weight2 = best[2].Weight / sum,
            Bone3 = best[3].Bone, Weight3 = best[3].Weight / sum,
        };
    }

    public static int IndexOf(IReadOnlyList<SculptBone> bones, string name)
    {
        for (var i = 0; i < bones.Count; i++)
        {
            if (bones[i].Name == name)
            {
                return i;
            }
        }
        return 0;
    }
}
