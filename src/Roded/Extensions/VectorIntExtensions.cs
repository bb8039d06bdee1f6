using System;
using System.Globalization;
using Engine;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Reads cells of a flat grid from text.</summary>
public static class Vector2IntExtensions
{
    /// <summary>Reads "(3, 4)", with or without parentheses; zero and a warning for anything else.</summary>
    public static Vector2Int Parse(this Vector2Int self, string text)
    {
        text = text.Replace("(", "", StringComparison.Ordinal).Replace(")", "", StringComparison.Ordinal);
        var parts = text.Split(',');
        if (parts.Length == 2 && Read(parts[0], out var x) && Read(parts[1], out var y))
        {
            return new Vector2Int(x, y);
        }
        EngineLog.Warning("Cannot parse text: " + text);
        return default;

        static bool Read(string part, out int value)
            => int.TryParse(part, NumberStyles.Currency | NumberStyles.AllowExponent, CultureInfo.InvariantCulture, out value)
                || int.TryParse(part, NumberStyles.Currency | NumberStyles.AllowExponent, CultureInfo.CurrentCulture, out value);
    }
}

/// <summary>Stretches cells of a grid in space.</summary>
public static class Vector3IntExtensions
{
    public static Vector3 Multiply(this Vector3Int self, float by) => new(self.X * by, self.Y * by, self.Z * by);
}
