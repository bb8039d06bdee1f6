using System;
using System.Collections.Generic;
using Engine.Screen.Letters;
using Roded.Localization.Assets;
using Roded.Localization.Locales;

namespace Roded.Localization;

/// <summary>The language of the game, and its texts by key, each with a default.</summary>
public interface ILocalizationService
{
    event Action<Locale> LocaleUpdated;

    /// <summary>Null until the configuration is there. A locale that the game doesn't have becomes the nearest that it has.</summary>
    Locale Locale { get; set; }

    Locale DefaultLocale { get; }

    /// <summary>The player's choice, which counts from the next start on. Null forgets it.</summary>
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
