using System;
using System.Globalization;
using Engine.Device;
using Roded.Localization.Locales;

namespace Roded.Localization.Interop;

/// <summary>Asks the system under the game.</summary>
public sealed class AndroidInterop(Func<string> getLocaleID) : IInterop
{
    // Some systems still give languages the codes they had before 1989.
    private static readonly (string Old, string New)[] s_languageCodeSubstitutions = [("in-", "id-"), ("iw-", "he-"), ("ji-", "yi-")];

    public AndroidInterop() : this(static () => DeviceFacts.Country.Length > 0 ? $"{DeviceFacts.Language}-{DeviceFacts.Country}" : DeviceFacts.Language)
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
        if (string.IsNullOrEmpty(locale.ID))
        {
            return null;
        }
        try
        {
            return value.ToString("C", CultureInfo.GetCultureInfo(locale.ID));
        }
        catch (CultureNotFoundException)
        {
            // A system without its tables of languages.
            return value.ToString("0.00", CultureInfo.InvariantCulture);
        }
    }
}
