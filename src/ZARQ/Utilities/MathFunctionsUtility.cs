using System;
using Engine.Numbers;

namespace ZARQ.Utilities;

/// <summary>Geometry of lines and circles for the world's objects.</summary>
public static class MathFunctionsUtility
{
    public static bool IsPointInCircle(Vector3 point, Vector3 center, float radius)
        => Vector3.DistanceSquared(point, center) <= radius * radius;

    /// <summary>The circle stands upright, in the XY plane.</summary>
    public static Vector3 PointOnCircle(float radius, float angleInDegrees, Vector3 origin)
    {
        var (sin, cos) = Math.SinCos(angleInDegrees * Math.PI / 180);
        return new Vector3((float)(origin.X + cos * radius), (float)(origin.Y + sin * radius), origin.Z);
    }

    /// <summary>The rest that never has another sign than n; with n = 0 the value itself.</summary>
    public static int Modulo(int value, int n) => n == 0 ? value : (value % n + n) % n;

    public static float Modulo(float value, float n) => (value % n + n) % n;

    /// <param name="lineVec">The line's direction, at length 1.</param>
    public static Vector3 ProjectPointOnLine(Vector3 linePoint, Vector3 lineVec, Vector3 point)
        => linePoint + lineVec * Vector3.Dot(point - linePoint, lineVec);

    /// <summary>0 between the two ends, 1 before the first, 2 past the second.</summary>
    public static int PointOnWhichSideOfLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point)
    {
        Vector3 line = linePoint2 - linePoint1, way = point - linePoint1;
        return Vector3.Dot(way, line) <= 0 ? 1 : way.Length <= line.Length ? 0 : 2;
    }

    public static bool IsProjectedPointOnLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point)
    {
        var projected = ProjectPointOnLine(linePoint1, (linePoint2 - linePoint1).Normalized, point);
        return PointOnWhichSideOfLineSegment(linePoint1, linePoint2, projected) == 0;
    }

    /// <summary>False when the lines run side by side.</summary>
    public static bool ClosestPointsOnTwoLines(out Vector3 closestPointLine1, out Vector3 closestPointLine2,
        Vector3 linePoint1, Vector3 lineVec1, Vector3 linePoint2, Vector3 lineVec2)
    {
        closestPointLine1 = closestPointLine2 = Vector3.Zero;
        float a = Vector3.Dot(lineVec1, lineVec1), b = Vector3.Dot(lineVec1, lineVec2), e = Vector3.Dot(lineVec2, lineVec2);
        var d = a * e - b * b;
        if (d == 0)
        {
            return false;
        }
        var r = linePoint1 - linePoint2;
        float c = Vector3.Dot(lineVec1, r), f = Vector3.Dot(lineVec2, r);
        closestPointLine1 = linePoint1 + lineVec1 * ((b * f - c * e) / d);
        closestPointLine2 = linePoint2 + lineVec2 * ((a * f - c * b) / d);
        return true;
    }

    /// <summary>Whether C, laid on the line, comes to lie between A and B.</summary>
    public static bool IsCBetweenAB(Vector3 a, Vector3 b, Vector3 c)
        => Vector3.Dot((b - a).Normalized, (c - b).Normalized) < 0 && Vector3.Dot((a - b).Normalized, (c - a).Normalized) < 0;
}
