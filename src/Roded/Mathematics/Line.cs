using Engine.Numbers;

namespace Roded.Mathematics;

/// <summary>An endless flat line through two points. NaN stands for what a line does not have: a vertical one has no slope.</summary>
public class Line
{
    public Line(Vector2 p1, Vector2 p2)
    {
        P1 = p1;
        P2 = p2;
        M = B = Constant = float.NaN;
        if (p2.X - p1.X == 0)
        {
            Constant = p1.X;
        }
        else
        {
            M = (p2.Y - p1.Y) / (p2.X - p1.X);
            B = p1.Y - p1.X * M;
        }
    }

    public Vector2 P1 { get; set; }
    public Vector2 P2 { get; set; }

    /// <summary>The slope.</summary>
    public float M { get; set; }

    /// <summary>The height at x = 0.</summary>
    public float B { get; set; }

    /// <summary>The x of a vertical line.</summary>
    public float Constant { get; set; }

    public bool IsVertical => float.IsNaN(M) && float.IsNaN(B) && !float.IsNaN(Constant);

    public float GetY(float x) => IsVertical ? (x == Constant ? float.PositiveInfinity : float.NaN) : M * x + B;

    public float GetX(float y) => IsVertical ? Constant : (y - B) / M;

    /// <summary>Whether a point lies in the box that two points span, its border included.</summary>
    public static bool IsWithinSegment(Vector2 start, Vector2 end, Vector2 point)
    {
        Vector2 min = Vector2.Min(start, end), max = Vector2.Max(start, end);
        return point.X >= min.X && point.X <= max.X && point.Y >= min.Y && point.Y <= max.Y;
    }

    public static bool IsWithinSegment(Line line, Vector2 point) => IsWithinSegment(line.P1, line.P2, point);

    /// <summary>The nearest point of a slanted line; level and upright ones have no answer here.</summary>
    public static Vector2 GetNormalIntersectOnLine(Vector2 a, Vector2 b, Vector2 point)
    {
        var m = (b.Y - a.Y) / (b.X - a.X);
        var n = -1 / m;
        var offset = point.X * n - point.Y;
        var x = (a.X * m - a.Y - offset) / (m - n);
        return new Vector2(x, n * x - offset);
    }

    public static Vector2 GetIntersection(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => GetIntersection(new Line(a, b), new Line(c, d));

    /// <summary>Not a number where they never meet or always do.</summary>
    public static Vector2 GetIntersection(Line line1, Line line2)
    {
        if (line1.IsVertical && !line2.IsVertical)
        {
            return new Vector2(line1.Constant, line2.GetY(line1.Constant));
        }
        if (line2.IsVertical && !line1.IsVertical)
        {
            return new Vector2(line2.Constant, line1.GetY(line2.Constant));
        }
        if (line1.IsVertical || line1.M == line2.M)
        {
            return new Vector2(float.NaN, float.NaN);
        }
        var x = (line2.B - line1.B) / (line1.M - line2.M);
        return new Vector2(x, line2.B + line2.M * x);
    }

    public static float Dot(Line line1, Line line2)
        => Vector2.Dot((line1.P2 - line1.P1).Normalized, (line2.P2 - line2.P1).Normalized);
}
