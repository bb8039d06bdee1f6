using System;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The ground of a place without grass.</summary>
public enum GroundKind
{
    /// <summary>Trodden earth with a few pebbles.</summary>
    Earth,

    /// <summary>Flat stones with rounded corners.</summary>
    Stones,

    Sand,
}

/// <summary>One point of the ground while features paint on it, one over the other.</summary>
public struct GroundPaint(Color grass)
{
    /// <summary>How far, in metres, a point still knows of an edge. So edges are sharp however near the camera comes.</summary>
    public const float EdgeReach = 0.8f;

    /// <summary>And how far, at most, from an edge that wobbles.</summary>
    public const float Reach = EdgeReach + 0.35f;

    /// <summary>The colour of the path or square that covers the grass here, and a little beyond its edge.</summary>
    public Color Color = grass;

    /// <summary>0 for grass, 1 for covered ground, 0.5 exactly at the edge.</summary>
    public float Covered;

    /// <summary>The share of stones in the covered ground; the next field is the share of sand.</summary>
    public float Stones;
    public float Sand;

    /// <summary>Covers the ground with paint up to a distance of 0.</summary>
    public void Cover(Color paint, GroundKind kind, float distance)
    {
        var inside = Maths.Clamp01(0.5f - distance / (2 * EdgeReach));
        if (inside == 0)
        {
            return;
        }
        // Beyond its edge its colour goes on below the grass, but not over something else that covers it.
        var over = Maths.SmoothStep(0, 1, 0.5f - distance / 0.3f);
        var free = 1 - Maths.SmoothStep(0, 1, (Covered - 0.4f) * 5);
        // A thin darker rim, as if pressed into clay, where two different paints meet.
        var contrast = MathF.Abs(Color.R - paint.R) + MathF.Abs(Color.G - paint.G) + MathF.Abs(Color.B - paint.B);
        var rim = Maths.Clamp01(1 - MathF.Abs(distance - 0.12f) / 0.3f) * Maths.Clamp01(contrast * 5 - 0.5f) * (1 - free);
        Color = Color.Lerp(Color, new Color(Color.R * 0.88f, Color.G * 0.88f, Color.B * 0.85f), rim);
        Color = Color.Lerp(Color, paint, MathF.Max(over, free));
        Covered = MathF.Max(Covered, inside);
        Stones = kind == GroundKind.Stones ? MathF.Max(Stones, inside) : MathF.Min(Stones, 1 - inside);
        Sand = kind == GroundKind.Sand ? MathF.Max(Sand, inside) : MathF.Min(Sand, 1 - inside);
    }
}
