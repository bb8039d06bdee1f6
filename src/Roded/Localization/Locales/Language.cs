using System;
using static Roded.Localization.Locales.LanguageCodes;

namespace Roded.Localization.Locales;

/// <summary>
/// A language with all its codes, or only some of them. Two are equal if one of the codes is the same, so that a language with a single
/// code finds its full record.
/// </summary>
public struct Language : IEquatable<Language>
{
    public string Name;
    public ISO6391.Alpha2 Alpha2;
    public ISO6392.Alpha3B Alpha3B;
    public ISO6392.Alpha3T Alpha3T;

    public Language(ISO6391.Alpha2 alpha2, ISO6392.Alpha3B alpha3B = default, ISO6392.Alpha3T alpha3T = default, string name = null)
    {
        if (alpha2 == default && alpha3B == default && alpha3T == default)
        {
            throw new ArgumentException("A language needs a code.");
        }
        Name = name;
        Alpha2 = alpha2;
        Alpha3B = alpha3B;
        Alpha3T = alpha3T;
    }

    /// <summary>"en"; null without a code.</summary>
    public readonly string GetTag() => (Code.NameOf(Alpha2) ?? Code.NameOf(Alpha3B) ?? Code.NameOf(Alpha3T))?.ToLowerInvariant();

    public readonly bool Equals(Language other)
    {
        if (Alpha2 == default && Alpha3B == default && Alpha3T == default)
        {
            return other.Alpha2 == default && other.Alpha3B == default && other.Alpha3T == default;
        }
        return (Alpha2 != default && Alpha2 == other.Alpha2) || (Alpha3B != default && Alpha3B == other.Alpha3B)
            || (Alpha3T != default && Alpha3T == other.Alpha3T);
    }

    public override readonly bool Equals(object obj) => obj is Language other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(Name, Alpha2, Alpha3B, Alpha3T, GetTag());

    public static bool operator ==(Language left, Language right) => left.Equals(right);

    public static bool operator !=(Language left, Language right) => !left.Equals(right);

    public override readonly string ToString() => $"{nameof(Language)} (Alpha2={Alpha2}, Alpha3B={Alpha3B}, Alpha3T={Alpha3T}, Name=\"{Name}\")";
}
