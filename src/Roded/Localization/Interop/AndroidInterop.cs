/*
 * Gets the device's locale and currency format from a Java class through static plugin calls.
 * CurrentLocale asks again on each read, brings old language codes up to date and leaves the rest
 * to Locale.Parse, so it is null both for an empty answer and for a language that can't be read.
 */
using System;
using Roded.Localization.Locales;
using Roded.Platforms.Plugins;

namespace Roded.Localization.Interop;

/// <summary>Asks the system under the game.</summary>
public sealed class AndroidInterop(Func<string> getLocaleID) : IInterop
{
    private const string JavaClassName = "com.roded.localization.Localization";

    // Some systems still give languages the codes they had before 1989.
    private static readonly (string Old, string New)[] s_languageCodeSubstitutions = [("in-", "id-"), ("iw-", "he-"), ("ji-", "yi-")];

    public AndroidInterop() : this(static () => Plugin.CallStatic<string>(JavaClassName, "getLocaleID"))
    {
    }

    public Locale CurrentLocale
    {
        get
        {
            var id = getLocaleID();
            if (string.IsNullOrEmpty(id))
            {
                return null;
            }
            foreach (var (old, current) in s_languageCodeSubstitutions)
            {
                // Must come before Parse: Alpha2 has no IN, so "in-ID" would give null, while
                // "id-ID" can be read.
                if (id.StartsWith(old, StringComparison.Ordinal))
                {
                    id = id.Replace(old, current, StringComparison.Ordinal);
                    break;
                }
            }
            return Locale.Parse(id);
        }
    }

    public string FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        // Java has no primitive like decimal, so the amount goes over as a double.
        return string.IsNullOrEmpty(locale.ID) ? null : Plugin.CallStatic<string>(JavaClassName, "formatCurrency", locale.ID, (double)value);
    }
}
