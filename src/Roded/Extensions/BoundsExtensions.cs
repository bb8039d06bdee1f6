/*
 * Works on a box's corners and size alone; the methods don't depend on each other.
 */
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Asks whether boxes lie inside each other.</summary>
public static class BoundsExtensions
{
    /// <summary>
    /// Testing two opposite corners is enough: if both lie inside, everything between them does
    /// too.
    /// </summary>
    public static bool Contains(this Bounds self, Bounds other) => self.Contains(other.Min) && self.Contains(other.Max);

    public static Vector3 GetRandomPoint(this Bounds self)
    {
        Vector3 min = self.Min, max = self.Max;
        return new Vector3(SharedRandom.Range(min.X, max.X), SharedRandom.Range(min.Y, max.Y), SharedRandom.Range(min.Z, max.Z));
    }

    public static float GetVolume(this Bounds self) => self.Size.X * self.Size.Y * self.Size.Z;
}
