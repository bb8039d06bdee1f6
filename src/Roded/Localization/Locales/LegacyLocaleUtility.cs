using System;
using static Roded.Localization.Locales.LanguageCodes;

namespace Roded.Localization.Locales;

/// <summary>Reads how older versions of our games wrote a locale: "en_us".</summary>
public static class LegacyLocaleUtility
{
    /// <summary>The language tag of an old identifier; null for a blank one.</summary>
    public static string GetProperLanguageString(string language)
    {
        if (string.IsNullOrWhiteSpace(language))
        {
            return null;
        }
        var old = language.ToLowerInvariant();
        if (old.Contains("es", StringComparison.Ordinal) && old.Contains("la", StringComparison.Ordinal))
        {
            return "es-419";
        }
        if (old.Contains("zh", StringComparison.Ordinal))
        {
            return old.Contains("hans", StringComparison.Ordinal) ? "zh-Hans" : old.Contains("hant", StringComparison.Ordinal) ? "zh-Hant" : "zh";
        }
        var parts = old.Split('_');
        return parts.Length == 1 ? old : $"{parts[0]}-{parts[1].ToUpperInvariant()}";
    }

    public static bool IsLegacyLanguageCode(string language) => Array.IndexOf(Enum.GetNames<ISO6391.Alpha2>(), language?.Split('_')[0]) >= 0;
}
