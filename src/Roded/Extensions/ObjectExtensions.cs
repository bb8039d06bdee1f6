/*
 * Formats objects the same way in every culture, and destroys engine objects or reads their names
 * after checking that they exist.
 */
using System;
using System.Globalization;
using Engine.Objects;

namespace Roded.Extensions;

/// <summary>Extensions for objects of any type.</summary>
public static class ObjectExtensions
{
    public static string ToStringInvariant(this object self)
    {
        ArgumentNullException.ThrowIfNull(self);
        return string.Format(CultureInfo.InvariantCulture, "{0}", self);
    }

    /// <summary>Goes at the end of the frame.</summary>
    public static void Destroy(this EngineObject self)
    {
        ThrowIfMissing(self);
        Life.Destroy(self);
    }

    public static string GetNameWithoutClone(this SceneObject self)
    {
        ThrowIfMissing(self);
        // Every occurrence goes, wherever it stands: "Box(Clone)(Clone)" gives "Box".
        return self.Name.Replace("(Clone)", "", StringComparison.Ordinal);
    }
}
