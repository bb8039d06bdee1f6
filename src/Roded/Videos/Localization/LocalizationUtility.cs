using System.Collections.Generic;
using System.Linq;
using Roded.Localization;
using Roded.Services;

namespace Roded.Videos.Localization;

public static class LocalizationUtility
{
    /// <summary>The languages in which the player would like to hear a film, as tracks may name them; the first that there is counts.</summary>
    public static List<string> GetFallbackLanguageIdentifiers()
        => CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale is { } locale
            ? [locale.ID, .. service.GetFallbacks(locale).Where(static fallback => fallback is not null).SelectMany(static fallback => new[] { fallback.Language.Alpha3B.ToString(), fallback.Language.Alpha3T.ToString() })]
            : [];
}
