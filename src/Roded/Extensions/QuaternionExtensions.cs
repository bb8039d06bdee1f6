/*
 * Checks the four raw components: IsValid compares with exact zero, while IsDefault leaves
 * closeness to Maths.Approximately.
 */
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Tells turns from numbers that are none.</summary>
public static class QuaternionExtensions
{
    /// <summary>
    /// One NaN makes the whole sum NaN, and so do infinities of opposite sign, which therefore
    /// count as invalid too.
    /// </summary>
    public static bool IsValid(this Quaternion self)
        => !float.IsNaN(self.X + self.Y + self.Z + self.W) && (self.X != 0 || self.Y != 0 || self.Z != 0 || self.W != 0);

    public static bool IsAnyComponentNaN(this Quaternion self)
        => float.IsNaN(self.X) || float.IsNaN(self.Y) || float.IsNaN(self.Z) || float.IsNaN(self.W);

    public static bool IsDefault(this Quaternion self)
        => Maths.Approximately(self.X, 0) && Maths.Approximately(self.Y, 0) && Maths.Approximately(self.Z, 0) && Maths.Approximately(self.W, 0);
}
