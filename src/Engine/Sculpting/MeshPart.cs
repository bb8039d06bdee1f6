/*
 * Holds vertices, normals, colors and bone weights in four parallel lists, where one index means
 * one vertex, and triangles as triples of these indices. Add keeps the lists in step, so code that
 * changes one directly must change the others alike. Ball builds a stretched sphere and asks Weigh
 * for its weights. Weigh compares how far a point is from each bone's shapes and blends up to four
 * bones.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Sculpting;

/// <summary>A piece of a model while it is being made.</summary>
internal sealed class MeshPart
{
    /// <summary>Clay this much further away than the nearest still pulls at the skin.</summary>
    private const float JointSoftness = 0.09f;

    /// <summary>
    /// Fills the four vertex lists with count zeroed entries, so the first Add returns count.
    /// </summary>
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
    public List<int> Triangles { get; } = [];

    public int Add(Vector3 vertex, Vector3 normal, Color32 color, BoneWeights weights)
    {
        Vertices.Add(vertex);
        Normals.Add(normal);
        Colors.Add(color);
        Weights.Add(weights);
        return Vertices.Count - 1;
    }

    /// <summary>A smooth ball with rings and segments.</summary>
    public static MeshPart Ball(SculptShape shape, IReadOnlyList<SculptBone> bones, int rings)
    {
        var part = new MeshPart(0);
        // Weighed once, at the center, so all vertices share the same weights and bones can't bend
        // the ball.
        var weights = Weigh([shape], bones, shape.Position);
        var segments = rings * 2;
        for (var ring = 0; ring <= rings; ring++)
        {
            var (sinV, cosV) = MathF.SinCos(MathF.PI * ring / rings);
            for (var segment = 0; segment <= segments; segment++)
            {
                var (sinU, cosU) = MathF.SinCos(MathF.Tau * segment / segments);
                // Its poles lie along z, where eyes and noses look.
                var way = new Vector3(sinV * cosU, sinV * sinU, -cosV);
                // Dividing by the size that the position is multiplied by keeps normals
                // perpendicular to a stretched surface; no size may be zero.
                var normal = new Vector3(way.X / shape.Size.X, way.Y / shape.Size.Y, way.Z / shape.Size.Z).Normalized;
                part.Add(shape.Position + shape.Turn * Vector3.Scale(way, shape.Size), shape.Turn * normal, shape.Color, weights);
            }
        }
        for (var ring = 0; ring < rings; ring++)
        {
            for (var segment = 0; segment < segments; segment++)
            {
                // Each ring has segments + 1 vertices, as its last repeats the place of its first.
                // With 4 rings, ring 1 and segment 0 give a = 9 and b = 18.
                int a = ring * (segments + 1) + segment, b = a + segments + 1;
                // At the first pole a and a + 1 coincide, at the last b and b + 1, so the triangle
                // without area is left out.
                if (ring > 0)
                {
                    part.Triangles.AddRange([a, a + 1, b + 1]);
                }
                if (ring < rings - 1)
                {
                    part.Triangles.AddRange([a, b + 1, b]);
                }
            }
        }
        return part;
    }

    /// <summary>How much each bone's clay pulls at a point.</summary>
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
            // The nearest bone gets 1. One that is 0.045 further gets 0.5, squared 0.25, so the
            // two end as 0.8 and 0.2. Bones without clay stay at infinity and get 0.
            var weight = MathF.Max(0, 1 - (near[bone] - nearest) / JointSoftness);
            weight *= weight;
            for (var i = 0; i < 4; i++)
            {
                // The swap carries the displaced entry on to the next places, which keeps best in
                // falling order.
                if (weight > best[i].Weight)
                {
                    (best[i], (bone, weight)) = ((bone, weight), best[i]);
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

    private static int IndexOf(IReadOnlyList<SculptBone> bones, string name)
    {
        for (var i = 0; i < bones.Count; i++)
        {
            if (bones[i].Name == name)
            {
                return i;
            }
        }
        // An empty name that matches no bone means the first one.
        return name.Length == 0 ? 0 : throw new FormatException($"there is no bone \"{name}\"");
    }
}
