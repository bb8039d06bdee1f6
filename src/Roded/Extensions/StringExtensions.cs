using System;
using System.Collections.Generic;
using System.Text;

namespace Roded.Extensions;

/// <summary>
/// Text operations of the framework and the game: above all the way between the names of enumeration members
/// (FIRE_TRUCK) and those of assets (FireTruck).
/// </summary>
public static class StringExtensions
{
    // The first code that a text contains decides its colour, so the order counts.
    private static readonly (string Code, string Color)[] s_ansiColorMap =
    [
        ("[0m", "white"),
        ("[90m", "grey"),
        ("[91m", "red"),
        ("[92m", "green"),
        ("[93m", "yellow"),
        ("[94m", "blue"),
    ];

    /// <summary>FIRE_TRUCK becomes FireTruck.</summary>
    public static string EnumToAssetName(this string self)
    {
        var name = new StringBuilder(self.Length);
        foreach (var piece in self.ToLowerInvariant().Split('_'))
        {
            if (piece.Length > 0)
            {
                name.Append(char.ToUpperInvariant(piece[0])).Append(piece, 1, piece.Length - 1);
            }
        }
        return name.ToString();
    }

    /// <summary>FireTruck becomes FIRE_TRUCK. A run of capitals splits letter by letter.</summary>
    public static string AssetNameToEnum(this string self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var name = new StringBuilder(self.Length + 4);
        for (var i = 0; i < self.Length; i++)
        {
            var c = self[i];
            if (i > 0 && char.IsLetter(self[i - 1]) && (!char.IsLetter(c) || char.IsUpper(c)))
            {
                name.Append('_').Append(c);
            }
            else
            {
                name.Append(char.ToUpperInvariant(c));
            }
        }
        return name.ToString();
    }

    public static string ToCamelCaseInvariant(this string self) => JoinCapitalized(self, firstIsUpper: false);

    public static string ToPascalCaseInvariant(this string self) => JoinCapitalized(self, firstIsUpper: true);

    public static string ToSnakeCaseInvariant(this string self) => Separate(self, '_', static (c, _) => char.ToLowerInvariant(c), false);

    public static string ToKebabCaseInvariant(this string self) => Separate(self, '-', static (c, _) => char.ToLowerInvariant(c), false);

    public static string ToKebabCase(this string self) => self.ToKebabCaseInvariant();

    public static string ToConstantCaseInvariant(this string self) => Separate(self, '_', static (c, _) => char.ToUpperInvariant(c), false);

    public static string ToTitleCaseInvariant(this string self, char separator)
        => Separate(self, separator, static (c, isFirst) => isFirst ? char.ToUpperInvariant(c) : char.ToLowerInvariant(c), true);

    /// <summary>Turns the first colour code found, in the order of the table, into a tag around the whole text.</summary>
    public static string ConvertAnsiColorToRichText(this string self)
    {
        if (!string.IsNullOrEmpty(self))
        {
            foreach (var (code, color) in s_ansiColorMap)
            {
                if (self.Contains(code, StringComparison.Ordinal))
                {
                    var rest = self.Replace(code, "", StringComparison.Ordinal);
                    return rest.Length > 0 ? "<color=" + color + ">" + rest + "</color>" : rest;
                }
            }
        }
        return self;
    }

    public static string TrimEndAnsiColors(this string self)
    {
        if (!string.IsNullOrEmpty(self))
        {
            foreach (var (code, _) in s_ansiColorMap)
            {
                self = self.TrimSuffix(code);
            }
        }
        return self;
    }

    /// <summary>In the player's own culture, what the invariant one finds counts as well.</summary>
    public static bool Contains(this string self, string substring, StringComparison comparison)
    {
        ArgumentNullException.ThrowIfNull(substring);
        return (comparison == StringComparison.CurrentCulture && self.IndexOf(substring, StringComparison.InvariantCulture) >= 0)
            || self.IndexOf(substring, comparison) >= 0;
    }

    public static bool ContainsAny(this string self, IReadOnlyList<string> substrings, StringComparison comparison)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(substrings);
        return Any(substrings, (self, comparison), static (text, with) => with.self.IndexOf(text, with.comparison) >= 0);
    }

    public static bool ContainsAnyOf(this string self, StringComparison comparison, params string[] substrings)
        => Any(substrings, (self, comparison), static (text, with) => Contains(with.self, text, with.comparison));

    public static bool StartsWithAny(this string self, IReadOnlyList<string> prefixes, StringComparison comparison)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(prefixes);
        return Any(prefixes, (self, comparison), static (text, with) => with.self.StartsWith(text, with.comparison));
    }

    public static bool StartsWithAnyOf(this string self, StringComparison comparison, params string[] prefixes)
        => (comparison == StringComparison.CurrentCulture && self.StartsWithAny(prefixes, StringComparison.InvariantCulture))
            || self.StartsWithAny(prefixes, comparison);

    public static bool EndsWithAny(this string self, IReadOnlyList<string> suffixes, StringComparison comparison)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(suffixes);
        return Any(suffixes, (self, comparison), static (text, with) => with.self.EndsWith(text, with.comparison));
    }

    public static bool EndsWithAnyOf(this string self, StringComparison comparison, params string[] suffixes)
        => (comparison == StringComparison.CurrentCulture && self.EndsWithAny(suffixes, StringComparison.InvariantCulture))
            || self.EndsWithAny(suffixes, comparison);

    public static string TrimPrefix(this string self, string prefix)
    {
        ArgumentNullException.ThrowIfNull(self);
        return self.StartsWith(prefix, StringComparison.CurrentCulture) ? self[prefix.Length..] : self;
    }

    public static string TrimSuffix(this string self, string suffix)
    {
        ArgumentNullException.ThrowIfNull(self);
        return self.EndsWith(suffix, StringComparison.CurrentCulture) ? self[..^suffix.Length] : self;
    }

    /// <summary>Cuts a text to a length, the suffix that marks the cut included.</summary>
    public static string Truncate(this string self, int length, string suffix)
    {
        ArgumentNullException.ThrowIfNull(self);
        return length >= self.Length ? self : self[..(length - (suffix?.Length ?? 0))] + suffix;
    }

    public static bool TryParse<TEnum>(this string self, bool ignoreCase, out TEnum value) where TEnum : struct
    {
        ArgumentNullException.ThrowIfNull(self);
        if (!typeof(TEnum).IsEnum)
        {
            throw new ArgumentException("@TEnum is not an enumeration type.");
        }
        return Enum.TryParse(self, ignoreCase, out value);
    }

    private static bool Any<TWith>(IReadOnlyList<string> texts, TWith with, Func<string, TWith, bool> test)
    {
        foreach (var text in texts)
        {
            if (test(text, with))
            {
                return true;
            }
        }
        return false;
    }

    // Where a letter or digit opens a new word by its neighbours alone.
    private static bool OpensWord(string text, int i)
    {
        char c = text[i], previous = text[i - 1];
        return (char.IsUpper(c) && char.IsLower(previous))
            || (char.IsLetter(c) && char.IsDigit(previous))
            || (i < text.Length - 1 && char.IsUpper(c) && char.IsLower(text[i + 1]));
    }

    private static string Separate(string self, char separator, Func<char, bool, char> write, bool capitalizesFirst)
    {
        ArgumentNullException.ThrowIfNull(self);
        var result = new StringBuilder(self.Length + 4);
        var isBroken = false;
        for (var i = 0; i < self.Length; i++)
        {
            var c = self[i];
            if (!char.IsLetterOrDigit(c))
            {
                isBroken = true;
                continue;
            }
            var opens = i > 0 && (isBroken || OpensWord(self, i) || (char.IsDigit(c) && char.IsLetter(self[i - 1])));
            if (opens)
            {
                result.Append(separator);
            }
            result.Append(write(c, opens || (i == 0 && capitalizesFirst)));
            isBroken = false;
        }
        return result.ToString();
    }

    private static string JoinCapitalized(string self, bool firstIsUpper)
    {
        ArgumentNullException.ThrowIfNull(self);
        var result = new StringBuilder(self.Length);
        var isBroken = firstIsUpper;
        for (var i = 0; i < self.Length; i++)
        {
            var c = self[i];
            if (char.IsLetterOrDigit(c))
            {
                result.Append(isBroken || (i > 0 && OpensWord(self, i)) ? char.ToUpperInvariant(c) : char.ToLowerInvariant(c));
            }
            isBroken = !char.IsLetterOrDigit(c);
        }
        return result.ToString();
    }
}
