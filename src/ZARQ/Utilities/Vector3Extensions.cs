using System;
using Engine.Numbers;

/// <summary>The game's marks and tests on places: the all-NaN vector stands for "not set".</summary>
public static class Vector3Extensions
{
    public static Vector3 NaN => Vector3.NoPoint;

    public static bool IsNaN(this Vector3 self) => float.IsNaN(self.X) || float.IsNaN(self.Y) || float.IsNaN(self.Z);

    public static bool IsNaN(this Vector2 self) => float.IsNaN(self.X) || float.IsNaN(self.Y);

    /// <summary>The largest number, not the largest size: of (-5, 1, 2) it is 2.</summary>
    public static float GetLongestDimension(this Vector3 self)
    {
        var longest = self.X;
        longest = self.Y > longest ? self.Y : longest;
        return self.Z > longest ? self.Z : longest;
    }

    public static bool Approximately(this Vector3 self, Vector3 other, float margin)
        => self.X.Approximately(other.X, margin) && self.Y.Approximately(other.Y, margin) && self.Z.Approximately(other.Z, margin);

    public static bool Approximately(this float self, float other, float margin) => MathF.Abs(self - other) < margin;

    public static bool Approximately(this Quaternion self, Quaternion other, float margin)
        => self.X.Approximately(other.X, margin) && self.Y.Approximately(other.Y, margin)
            && self.Z.Approximately(other.Z, margin) && self.W.Approximately(other.W, margin);

    /// <summary>How far along the way from a to b a point lies.</summary>
    public static float InverseLerp(Vector3 a, Vector3 b, Vector3 value) => Vector3.Dot(b - a, value - a) / Vector3.Dot(b - a, b - a);
}
