using System;
using System.Collections.Generic;
using Engine.Screen.Letters;
using Roded.Localization.Assets;
using Roded.Localization.Locales;

namespace Roded.Localization;

/// <summary>Which language the game speaks, and what it says in it. Texts go by key, each with a default.</summary>
public interface ILocalizationService
{
    event Action<Locale> LocaleUpdated;

    /// <summary>Null until the configuration is there. One that the game doesn't speak becomes the nearest that it does.</summary>
    Locale Locale { get; set; }

    Locale DefaultLocale { get; }

    /// <summary>What the player chose; it counts from the next start on. Null forgets the choice.</summary>
    Locale PreferredLocale { set; }

    IReadOnlyList<Locale> SupportedLocales { get; }

    Locale SystemLocale { get; }

    string FormatCurrency(Locale locale, decimal value);

    /// <summary>The locale itself and those to take a missing text from, nearest first.</summary>
    IReadOnlyList<Locale> GetFallbacks(Locale locale);

    /// <summary>The font to draw with instead of this one; null when it can stay.</summary>
    LocalizedFont GetFont(Locale locale, Font font);

    string GetText(string key, string defaultValue = null);
}
