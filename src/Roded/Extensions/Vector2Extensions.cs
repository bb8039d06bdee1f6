using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Sums on the parts of flat vectors.</summary>
public static class Vector2Extensions
{
    public static Vector2 Abs(this Vector2 self) => new(MathF.Abs(self.X), MathF.Abs(self.Y));
    public static Vector2 Mul(this Vector2 self, Vector2 other) => new(self.X * other.X, self.Y * other.Y);
    public static Vector2 Div(this Vector2 self, Vector2 other) => new(self.X / other.X, self.Y / other.Y);
    public static Vector2 InverseScale(this Vector2 self, Vector2 other) => self.Div(other);
    public static Vector2 Max(this Vector2 self, Vector2 other) => new(self.X > other.X ? self.X : other.X, self.Y > other.Y ? self.Y : other.Y);
    public static Vector2 Min(this Vector2 self, Vector2 other) => new(self.X < other.X ? self.X : other.X, self.Y < other.Y ? self.Y : other.Y);
    public static float MaxComponent(this Vector2 self) => self.X > self.Y ? self.X : self.Y;
    public static bool IsNaN(this Vector2 self) => float.IsNaN(self.X) || float.IsNaN(self.Y);
    public static bool IsAnyComponentNaN(this Vector2 self) => self.IsNaN();
    public static bool IsInfinity(this Vector2 self) => float.IsInfinity(self.X) || float.IsInfinity(self.Y);
    public static bool IsAnyComponentInfinity(this Vector2 self) => self.IsInfinity();

    /// <summary>At most a right angle apart; no direction agrees with every other.</summary>
    public static bool IsSameDirection(this Vector2 self, Vector2 other) => Vector2.Dot(self.Normalized, other.Normalized) >= 0;

    public static Vector2 GetRandom01(this Vector2 self) => new(SharedRandom.Value, SharedRandom.Value);

    /// <summary>Every pair, the second part changing fastest.</summary>
    public static IEnumerable<Vector2> GetCartesianProduct(IReadOnlyList<float> optionsX, IReadOnlyList<float> optionsY)
    {
        ArgumentNullException.ThrowIfNull(optionsX);
        ArgumentNullException.ThrowIfNull(optionsY);
        var product = new List<Vector2>(optionsX.Count * optionsY.Count);
        foreach (var x in optionsX)
        {
            foreach (var y in optionsY)
            {
                product.Add(new Vector2(x, y));
            }
        }
        return product;
    }

    public static string ToStringInvariant(this Vector2 self) => string.Format(CultureInfo.InvariantCulture, "({0}, {1})", self.X, self.Y);
    public static string ToInvariantString(this Vector2 self) => self.ToStringInvariant();
    public static Vector3 ToVector3(this Vector2 self, float z) => new(self.X, self.Y, z);
    public static Vector4 ToVector4(this Vector2 self, float z, float w) => new(self.X, self.Y, z, w);
}
