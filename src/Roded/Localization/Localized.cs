/*
 * Files values under the ID of a locale; the indexer passes its own dictionary to the static
 * methods, which also work on a caller's.
 */
using System;
using System.Collections.Generic;
using Roded.Localization.Locales;

namespace Roded.Localization;

/// <summary>One value for each locale.</summary>
public sealed class Localized<T>
{
    /// <summary>
    /// Case doesn't count: "en-US" and "EN-us" share one entry.
    /// </summary>
    private readonly Dictionary<string, T> _content = new(StringComparer.OrdinalIgnoreCase);

    public T this[Locale locale]
    {
        get => GetValue(_content, locale);
        set => SetValue(_content, locale, value);
    }

    public static T GetValue(IReadOnlyDictionary<string, T> content, Locale locale)
    {
        ArgumentNullException.ThrowIfNull(content);
        ArgumentNullException.ThrowIfNull(locale);
        // A missing locale gives the default of T, which is null for classes.
        return content.GetValueOrDefault(locale.ID);
    }

    public static void SetValue(IDictionary<string, T> content, Locale locale, T value)
    {
        ArgumentNullException.ThrowIfNull(content);
        ArgumentNullException.ThrowIfNull(locale);
        content[locale.ID] = value;
    }
}
