using System;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>The point of a corner, edge, triangle or tetrahedron that is nearest to zero.</summary>
internal static class Simplex
{
    /// <summary>
    /// Leaves only the corners that the nearest point depends on, with their weights. All four stay when zero is inside.
    /// </summary>
    public static Vector3 Nearest(Span<Vector3> corners, Span<Vector3> a, Span<Vector3> b, Span<float> weights, ref int count)
    {
        Span<int> kept = stackalloc int[4];
        var left = count switch
        {
            2 => Edge(corners, 0, 1, kept, weights),
            3 => Face(corners, 0, 1, 2, kept, weights),
            _ => Inside(corners, kept, weights),
        };
        var nearest = Vector3.Zero;
        // The kept ones come in rising order, so moving them up front loses none.
        for (var i = 0; i < left; i++)
        {
            corners[i] = corners[kept[i]];
            a[i] = a[kept[i]];
            b[i] = b[kept[i]];
            nearest += corners[i] * weights[i];
        }
        count = left;
        return nearest;
    }

    private static int Edge(Span<Vector3> p, int i, int j, Span<int> kept, Span<float> weights)
    {
        var edge = p[j] - p[i];
        var squared = edge.LengthSquared;
        var t = squared > 0 ? -Vector3.Dot(p[i], edge) / squared : 0;
        if (t <= 0)
        {
            return One(i, kept, weights);
        }
        if (t >= 1)
        {
            return One(j, kept, weights);
        }
        kept[0] = i;
        kept[1] = j;
        weights[0] = 1 - t;
        weights[1] = t;
        return 2;
    }

    private static int One(int i, Span<int> kept, Span<float> weights)
    {
        kept[0] = i;
        weights[0] = 1;
        return 1;
    }

    private static int Face(Span<Vector3> p, int i, int j, int k, Span<int> kept, Span<float> weights)
    {
        Vector3 a = p[i], ab = p[j] - a, ac = p[k] - a;
        float d1 = -Vector3.Dot(ab, a), d2 = -Vector3.Dot(ac, a);
        float d3 = -Vector3.Dot(ab, p[j]), d4 = -Vector3.Dot(ac, p[j]);
        float d5 = -Vector3.Dot(ab, p[k]), d6 = -Vector3.Dot(ac, p[k]);
        float va = d3 * d6 - d5 * d4, vb = d5 * d2 - d1 * d6, vc = d1 * d4 - d3 * d2;
        var sum = va + vb + vc;
        if (va <= 0 || vb <= 0 || vc <= 0 || sum <= 1e-20f)
        {
            return NearestEdge(p, i, j, k, kept, weights);
        }
        kept[0] = i;
        kept[1] = j;
        kept[2] = k;
        weights[0] = va / sum;
        weights[1] = vb / sum;
        weights[2] = vc / sum;
        return 3;
    }

    private static int NearestEdge(Span<Vector3> p, int i, int j, int k, Span<int> kept, Span<float> weights)
    {
        Span<int> tryKept = stackalloc int[4];
        Span<float> tryWeights = stackalloc float[4];
        var best = float.MaxValue;
        var count = 0;
        for (var edge = 0; edge < 3; edge++)
        {
            var found = Edge(p, edge == 2 ? j : i, edge == 0 ? j : k, tryKept, tryWeights);
            count = Better(p, found, tryKept, tryWeights, kept, weights, ref best, count);
        }
        return count;
    }

    private static int Inside(Span<Vector3> p, Span<int> kept, Span<float> weights)
    {
        Span<int> tryKept = stackalloc int[4];
        Span<float> tryWeights = stackalloc float[4];
        var best = float.MaxValue;
        var count = 0;
        for (var without = 3; without >= 0; without--)
        {
            int i = without == 0 ? 1 : 0, j = without <= 1 ? 2 : 1, k = without == 3 ? 2 : 3;
            var normal = Vector3.Cross(p[j] - p[i], p[k] - p[i]);
            float zero = -Vector3.Dot(p[i], normal), other = Vector3.Dot(p[without] - p[i], normal);
            // Only a face that has zero on its outer side can hold the nearest point. A flat one has no outer side.
            if (zero * other < 0 || MathF.Abs(other) < 1e-12f)
            {
                var found = Face(p, i, j, k, tryKept, tryWeights);
                count = Better(p, found, tryKept, tryWeights, kept, weights, ref best, count);
            }
        }
        if (count > 0)
        {
            return count;
        }
        for (var i = 0; i < 4; i++)
        {
            kept[i] = i;
            weights[i] = 0.25f;
        }
        return 4;
    }

    private static int Better(Span<Vector3> p, int found, Span<int> tryKept, Span<float> tryWeights, Span<int> kept, Span<float> weights,
        ref float best, int count)
    {
        var point = Vector3.Zero;
        for (var i = 0; i < found; i++)
        {
            point += p[tryKept[i]] * tryWeights[i];
        }
        if (point.LengthSquared >= best)
        {
            return count;
        }
        best = point.LengthSquared;
        tryKept.CopyTo(kept);
        tryWeights.CopyTo(weights);
        return found;
    }
}
