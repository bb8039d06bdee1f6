/*
 * Holds a region's name and up to three codes for it, of which a caller may know just one. One
 * shared code is enough for Equals, which lets ReferenceData exchange a region that has only _419
 * for the record that has the name too. GetTag then gives the region part of a locale's ID,
 * preferring two letters to three and three to a number.
 */
using System;
using static Roded.Localization.Locales.RegionCodes;

namespace Roded.Localization.Locales;

/// <summary>A country or a larger area; without any code, no region. Compared like a <see cref="Language"/>.</summary>
public struct Region : IEquatable<Region>
{
    public string Name;
    public ISO31662.Alpha2 Alpha2;
    public ISO31662.Alpha3 Alpha3;
    public Unm49.Numeric Numeric;

    public Region(ISO31662.Alpha2 alpha2, ISO31662.Alpha3 alpha3 = default, Unm49.Numeric numeric = default, string name = null)
    {
        Name = name;
        Alpha2 = alpha2;
        Alpha3 = alpha3;
        Numeric = numeric;
    }

    /// <summary>"US", or "419" for an area that has only a number; null for no region.</summary>
    public readonly string GetTag() => Code.NameOf(Alpha2) ?? Code.NameOf(Alpha3) ?? Code.NameOf(Numeric)?.Trim(Locale.NumericPrefix);

    public readonly bool Equals(Region other)
    {
        // The comparisons below skip unset codes, so without this branch two regions with no code
        // would be unequal.
        if (Alpha2 == default && Alpha3 == default && Numeric == default)
        {
            return other.Alpha2 == default && other.Alpha3 == default && other.Numeric == default;
        }
        // Unset codes must not match each other, or US and DE, both given without a number, would
        // be equal.
        return (Alpha2 != default && Alpha2 == other.Alpha2) || (Alpha3 != default && Alpha3 == other.Alpha3)
            || (Numeric != default && Numeric == other.Numeric);
    }

    public override readonly bool Equals(object obj) => obj is Region other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(Name, Alpha2, Alpha3, Numeric, GetTag());

    public static bool operator ==(Region left, Region right) => left.Equals(right);

    public static bool operator !=(Region left, Region right) => !left.Equals(right);

    public override readonly string ToString() => $"{nameof(Region)} (Alpha2={Alpha2}, Alpha3={Alpha3}, Name=\"{Name}\", Numeric={Numeric})";
}
