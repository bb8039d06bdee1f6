/*
 * Pairs a script code with a name and writes the code as the script part of a locale's ID. The
 * name plays no part in comparisons, so a script made from HANS alone finds its full record in
 * ReferenceData.
 */
using System;
using static Roded.Localization.Locales.ScriptCodes;

namespace Roded.Localization.Locales;

/// <summary>A way of writing; without a code, none in particular.</summary>
public struct Script : IEquatable<Script>
{
    public string Name;
    public ISO15924.Alpha4 Alpha4;

    public Script(ISO15924.Alpha4 alpha4, string name = null)
    {
        Name = name;
        Alpha4 = alpha4;
    }

    /// <summary>"Hans"; null without a code.</summary>
    public readonly string GetTag() => Code.NameOf(Alpha4) is { } name ? name[0] + name[1..].ToLowerInvariant() : null;

    public readonly bool Equals(Script other) => Alpha4 == other.Alpha4;

    public override readonly bool Equals(object obj) => obj is Script other && Equals(other);

    /// <summary>
    /// Taken from the code alone, as in Equals, so that equal scripts with different names get the
    /// same hash.
    /// </summary>
    public override readonly int GetHashCode() => Alpha4.GetHashCode();

    public static bool operator ==(Script left, Script right) => left.Equals(right);

    public static bool operator !=(Script left, Script right) => !left.Equals(right);

    public override readonly string ToString() => $"{nameof(Script)} (Alpha4={Alpha4}, Name=\"{Name}\")";
}
