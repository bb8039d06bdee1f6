using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Sums on the parts of vectors in space.</summary>
public static class Vector3Extensions
{
    public static Vector3 Abs(this Vector3 self) => new(MathF.Abs(self.X), MathF.Abs(self.Y), MathF.Abs(self.Z));
    public static Vector3 Mul(this Vector3 self, Vector3 other) => new(self.X * other.X, self.Y * other.Y, self.Z * other.Z);
    public static Vector3 Div(this Vector3 self, Vector3 other) => new(self.X / other.X, self.Y / other.Y, self.Z / other.Z);
    public static Vector3 InverseScale(this Vector3 self, Vector3 other) => self.Div(other);

    public static Vector3 Max(this Vector3 self, Vector3 other)
        => new(self.X > other.X ? self.X : other.X, self.Y > other.Y ? self.Y : other.Y, self.Z > other.Z ? self.Z : other.Z);

    public static Vector3 Min(this Vector3 self, Vector3 other)
        => new(self.X < other.X ? self.X : other.X, self.Y < other.Y ? self.Y : other.Y, self.Z < other.Z ? self.Z : other.Z);

    public static float MaxComponent(this Vector3 self)
    {
        var larger = self.Y > self.Z ? self.Y : self.Z;
        return self.X > larger ? self.X : larger;
    }

    public static bool IsNaN(this Vector3 self) => float.IsNaN(self.X) || float.IsNaN(self.Y) || float.IsNaN(self.Z);
    public static bool IsAnyComponentNaN(this Vector3 self) => self.IsNaN();
    public static bool IsInfinity(this Vector3 self) => float.IsInfinity(self.X) || float.IsInfinity(self.Y) || float.IsInfinity(self.Z);
    public static bool IsAnyComponentInfinity(this Vector3 self) => self.IsInfinity();

    /// <summary>At most a right angle apart; no direction agrees with every other.</summary>
    public static bool IsSameDirection(this Vector3 self, Vector3 other) => Vector3.Dot(self.Normalized, other.Normalized) >= 0;

    public static Vector3 GetRandom01(this Vector3 self) => new(SharedRandom.Value, SharedRandom.Value, SharedRandom.Value);

    /// <summary>Every triple, the last part changing fastest.</summary>
    public static IReadOnlyList<Vector3> GetCartesianProduct(IReadOnlyList<float> optionsX, IReadOnlyList<float> optionsY,
        IReadOnlyList<float> optionsZ)
    {
        ArgumentNullException.ThrowIfNull(optionsX);
        ArgumentNullException.ThrowIfNull(optionsY);
        ArgumentNullException.ThrowIfNull(optionsZ);
        var product = new List<Vector3>(optionsX.Count * optionsY.Count * optionsZ.Count);
        foreach (var xy in Vector2Extensions.GetCartesianProduct(optionsX, optionsY))
        {
            foreach (var z in optionsZ)
            {
                product.Add(xy.ToVector3(z));
            }
        }
        return product;
    }

    /// <summary>The corners of a cube around the origin, from all low to all high.</summary>
    public static IReadOnlyList<Vector3> GetCubeVertices(float edgeLength)
    {
        float[] ends = [-edgeLength / 2, edgeLength / 2];
        return GetCartesianProduct(ends, ends, ends);
    }

    public static string ToStringInvariant(this Vector3 self)
        => string.Format(CultureInfo.InvariantCulture, "({0}, {1}, {2})", self.X, self.Y, self.Z);

    public static string ToInvariantString(this Vector3 self) => self.ToStringInvariant();
    public static Vector4 ToVector4(this Vector3 self, float w) => new(self, w);

    /// <summary>Reads "(1.5, -2, 3e2)", with or without parentheses; zero and a warning for anything else.</summary>
    public static Vector3 Parse(this Vector3 self, string text)
    {
        text = text.Replace("(", "", StringComparison.Ordinal).Replace(")", "", StringComparison.Ordinal);
        var parts = text.Split(',');
        if (parts.Length == 3 && Read(parts[0], out var x) && Read(parts[1], out var y) && Read(parts[2], out var z))
        {
            return new Vector3(x, y, z);
        }
        EngineLog.Warning("Cannot parse text: " + text);
        return Vector3.Zero;

        static bool Read(string part, out float value)
            => float.TryParse(part.Trim(), NumberStyles.Currency | NumberStyles.AllowExponent, CultureInfo.InvariantCulture, out value);
    }
}
